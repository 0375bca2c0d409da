#pragma once

#include "core/SharedRandom.h"
#include "platform/os/MFileSystem.h"
#include "tests/support/MTestFolder.h"

// Gives one test empty user settings: while it lives, the plugin keeps all its user's files in this folder. Its random
// numbers are the same in every run.
class MTestUserData : public MTestFolder {
public:
    MTestUserData()
    {
        MFileSystem::ReplaceUserData(&GetPath());
        SharedRandom::Seed(1);
    }
    ~MTestUserData() { MFileSystem::ReplaceUserData(nullptr); }
};
