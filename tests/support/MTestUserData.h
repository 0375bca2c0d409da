#pragma once

#include "platform/os/MFileSystem.h"
#include "tests/support/MTestFolder.h"

// Gives one test empty user settings: while it lives, the plugin keeps all its user's files in this folder.
class MTestUserData : public MTestFolder {
public:
    MTestUserData() { MFileSystem::ReplaceUserData(&GetPath()); }
    ~MTestUserData() { MFileSystem::ReplaceUserData(nullptr); }
};
