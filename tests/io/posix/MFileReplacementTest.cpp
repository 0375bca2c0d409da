/*
 * Checks that saving a file normally leaves the old text in place until the new one is complete,
 * so that a killed or failed save loses nothing. Saves that have to die, drop rights or hit a
 * limit run in another process begun by Start, and Succeeds tells how it ended; the test's own
 * rights, limits and signal handling stay as they were.
 */
#include "core/files/MFile.h"
#include "io/MStdFileStream.h"
#include "io/xml/MSharedDocument.h"
#include "tests/io/Support.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/posix/OtherProgram.h"

#include <csignal>
#include <filesystem>
#include <linux/capability.h>
#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// Closes explicitly, because an exception from a destructor could not reach the caller.
void Save(const MString& path, const MString& text)
{
    MStdFileStream file(path, MFileMode::Create);
    file.WriteString(text);
    file.Close();
}

MString Load(const MString& path)
{
    return MStdFileStream(path, MFileMode::Read).ReadAllText();
}

struct MFileReplacementTest : testing::Test {
    MTestFolder folder;
    MString root = MString(folder.GetPath());
    MString path = root + "/file";
};

} // namespace

TEST_F(MFileReplacementTest, ReplacesWhatALinkLeadsTo)
{
    // The link first leads to nothing, so one save has to create its target and the next has to
    // replace it.
    fs::create_symlink("file", folder / u"link");
    Save(root + "/link", "first");
    Save(root + "/link", "second");
    EXPECT_EQ(Load(path), "second");
    EXPECT_TRUE(fs::is_symlink(folder / u"link"));
}

TEST_F(MFileReplacementTest, TidiesUpAfterASaveThatWasKilled)
{
    Save(path, "old");
    // The process dies with the file open and not closed. That leaves a second file beside the old
    // one, which the next save has to remove.
    EXPECT_FALSE(Succeeds(Start([&] {
        const MStdFileStream file(path, MFileMode::Create);
        return raise(SIGKILL) == 0;
    })));
    EXPECT_EQ(Load(path), "old");
    EXPECT_EQ(MFile::FindFiles(root, {}).Count(), 2);
    Save(path, "new");
    EXPECT_THAT(MFile::FindFiles(root, {}), testing::ElementsAre("file"));
}

TEST_F(MFileReplacementTest, WritesAFileInAFolderThatIsProtected)
{
    // In a folder without write permission no new file can be made beside the old one, so the old
    // one is written in place. "short" follows a longer text to show that the rest is cut off.
    Save(path, "old text");
    fs::permissions(folder.GetPath(), fs::perms(0555));
    for (const char* text : { "a longer text", "short" }) {
        EXPECT_TRUE(Succeeds(Start([&] {
            // Without its capabilities, root has to respect permissions like anybody else.
            __user_cap_header_struct version = { _LINUX_CAPABILITY_VERSION_3, 0 };
            // Version 3 splits the 64 capability bits over two structures.
            const __user_cap_data_struct none[2] = {};
            if (syscall(SYS_capset, &version, none) != 0)
                return false;
            Save(path, text);
            return true;
        })));
        EXPECT_EQ(Load(path), text);
    }
    fs::permissions(folder.GetPath(), fs::perms(0755));
}

TEST_F(MFileReplacementTest, NamesTheReasonOfAFailure)
{
    Save(path, "old");
    EXPECT_TRUE(Succeeds(Start([&] {
        // "new" has 3 bytes and exceeds the limit. SIGXFSZ would end the process, so it is ignored
        // and the write fails with an error instead.
        const rlimit twoBytes = { 2, 2 };
        signal(SIGXFSZ, SIG_IGN);
        setrlimit(RLIMIT_FSIZE, &twoBytes);
        return GetError([&] { Save(path, "new"); }) == "Error writing to file \"" + path + "\". File too large";
    })));
    EXPECT_EQ(Load(path), "old");
}

TEST_F(MFileReplacementTest, TwoProgramsLoseNothingOfEachOther)
{
    // The link gives the same file a second path, so the two programs exclude each other only if
    // the lock doesn't depend on the spelling of the path. 25 items from each make 50.
    fs::create_directory_symlink(".", folder / u"again");
    const auto addItems = [](const MString& path) {
        for (int i = 0; i < 25; ++i)
            MSharedDocument(path, "root").Change([](MXMLElement& root) { root.AddSubItem("item"); });
        return true;
    };
    const pid_t other = Start([&] { return addItems(root + "/again/file"); });
    addItems(path);
    EXPECT_TRUE(Succeeds(other));
    EXPECT_EQ(MSharedDocument(path, "root").Load().GetSubItemCount(), 50);
}
