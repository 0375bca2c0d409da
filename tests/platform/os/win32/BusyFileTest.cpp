/*
 * Holds one of the two files open while MFileSystem::Replace runs, and expects it to wait for the
 * other reader instead of failing.
 */
#include "platform/os/MFileSystem.h"
#include "platform/os/win32/WindowsHeader.h"
#include "platform/os/win32/WindowsPath.h"
#include "tests/support/MTestFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <thread>

// Virus scanners and backup programs do this to every new file.
TEST(BusyFile, IsReplacedAsSoonAsAnotherProgramHasReadIt)
{
    const MTestFolder folder;
    for (const char16_t* busy : { u"finished", u"place" }) {
        std::ofstream(std::filesystem::path(folder / u"finished")) << "new";
        // Without FILE_SHARE_DELETE the file can't be renamed or replaced until the handle is
        // closed 400 ms later.
        const HANDLE reading = CreateFileW(
            ToWindowsPath(folder / busy).c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr);
        ASSERT_NE(reading, INVALID_HANDLE_VALUE);
        const std::jthread scanner([&] {
            Sleep(400);
            CloseHandle(reading);
        });
        EXPECT_FALSE(MFileSystem::Replace(folder / u"finished", folder / u"place")) << std::filesystem::path(busy);
    }
}
