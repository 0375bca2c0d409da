#pragma once

#include "platform/os/MFileSystem.h"
#include "tests/support/MTestFolder.h"

// A user of its own for one test: all settings that the plugin keeps for its user lie in this folder while it lives.
class MTestUserData : public MTestFolder {
public:
    MTestUserData() { MFileSystem::ReplaceUserData(&GetPath()); }
    ~MTestUserData() { MFileSystem::ReplaceUserData(nullptr); }
};
