#pragma once

// A counted reference to the module. Every plugin holds one from the beginning of its construction to the end of its
// destruction; the first one creates the module, the last one destroys it.
class MModuleUser {
public:
    MModuleUser(); // raises when the module can't be created
    ~MModuleUser();
    MModuleUser(const MModuleUser&) = delete;
    MModuleUser& operator=(const MModuleUser&) = delete;

    static bool HasAny();
};
