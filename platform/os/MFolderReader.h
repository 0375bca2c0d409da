#pragma once

#include "platform/os/MFileSystem.h"

#include <memory>

// Reads the entries of one folder in the system's order, without "." and "..".
class MFolderReader {
public:
    MFolderReader();
    ~MFolderReader();

    std::error_code Open(std::u16string_view path);

    struct Entry : MFileAttributes {
        std::u16string name;
    };
    // False at the end of the folder, or when it can't be read any further.
    bool Next(Entry& entry);

private:
    struct State;
    std::unique_ptr<State> state;
};
