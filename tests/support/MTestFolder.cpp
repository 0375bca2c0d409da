/*
 * Makes a randomly named folder in the system's temporary directory and deletes it again.
 */
#include "tests/support/MTestFolder.h"

#include <filesystem>
#include <random>

MTestFolder::MTestFolder()
{
    const std::string name = "valtrix-test-" + std::to_string(std::random_device()());
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / name;
    std::filesystem::create_directory(folder);
    path = folder.generic_u16string();
}

MTestFolder::~MTestFolder()
{
    // With an error code, remove_all reports failures without throwing from the destructor.
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}
