/*
 * Makes Unix links through a shell under Wine and checks that Move and Delete refuse them and
 * leave their targets alone. On Windows itself the shell can't be started and the test is skipped.
 */
#include "platform/os/MFileSystem.h"
#include "platform/os/win32/WindowsHeader.h"
#include "platform/os/win32/WindowsPath.h"
#include "tests/support/MTestFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

// Runs a Unix command in the folder, which only Wine can do. It gives no process to wait for, so a file tells the end.
bool RunInUnix(const MTestFolder& folder, const std::wstring& command)
{
    std::wstring line = L"sh -c \"" + command + L" && touch done\"";
    STARTUPINFOW startup = {};
    startup.cb = sizeof(startup);
    PROCESS_INFORMATION process = {};
    // Wine shows the Unix root as drive Z. CreateProcessW may write to the command line, so it
    // gets a buffer of its own.
    if (!CreateProcessW(L"Z:\\bin\\sh", line.data(), nullptr, nullptr, FALSE, 0, nullptr,
            ToBackslashes(folder.GetPath()).c_str(), &startup, &process))
        return false;
    // Waits for up to 1000 * 10 ms, about ten seconds. A failed command never makes the file and
    // takes all of that.
    for (int waits = 0; waits < 1000 && !MFileSystem::GetAttributes(folder / u"done"); ++waits)
        Sleep(10);
    // Succeeds only if the file was there, and clears it away for the next command.
    return !MFileSystem::Delete(folder / u"done");
}

} // namespace

TEST(UnixLink, ItsTargetIsNeitherDeletedNorMoved)
{
    const MTestFolder folder;
    std::ofstream(std::filesystem::path(folder / u"file")) << "precious";
    ASSERT_FALSE(MFileSystem::MakeFolder(folder / u"folder"));
    if (!RunInUnix(folder, L"ln -s file to-file && ln -s folder to-folder"))
        GTEST_SKIP() << "not under Wine";

    for (const char16_t* link : { u"to-file", u"to-folder" }) {
        EXPECT_TRUE(MFileSystem::Move(folder / link, folder / u"moved"));
        EXPECT_TRUE(MFileSystem::Delete(folder / link));
    }
    EXPECT_TRUE(MFileSystem::GetAttributes(folder / u"file"));
    EXPECT_TRUE(MFileSystem::GetAttributes(folder / u"folder"));

    // Only the last part of a path counts as the link: going through to-folder is allowed.
    EXPECT_FALSE(MFileSystem::Move(folder / u"FILE", folder / u"to-folder/inner"));
    EXPECT_FALSE(MFileSystem::Delete(folder / u"to-folder/inner")) << "a plain file behind a link is no link";
    RunInUnix(folder, L"rm to-file to-folder"); // the test's folder can't be removed with them
}
