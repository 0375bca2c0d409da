#include "tests/support/MTestFolder.h"

#include <atomic>
#include <filesystem>

MTestFolder::MTestFolder()
{
    // Counted, so that a program that runs alone has the same names in every run, also in its pictures.
    static std::atomic<int> count = 0;
    std::filesystem::path folder;
    do
        folder = std::filesystem::temp_directory_path() / ("valtrix-test-" + std::to_string(++count));
    while (!std::filesystem::create_directory(folder));
    path = folder.generic_u16string();
}

MTestFolder::~MTestFolder()
{
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}
