/*
 * Runs the file system calls on real files in a test folder, then has the test program start
 * itself to see how arguments arrive. Most calls return an error that counts as false when all
 * went well, so EXPECT_FALSE stands for success and EXPECT_TRUE for an expected failure.
 * GetAttributes is the other way round: it has a value when something is there. The tests check
 * the disk after a call as well as its result.
 */
#include "platform/os/MFileSystem.h"

#include "platform/os/MFolderReader.h"
#include "platform/os/MSystemError.h"
#include "platform/os/MSystemFile.h"
#include "platform/os/MSystemShell.h"
#include "tests/support/MTestFolder.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

// A failed ASSERT only leaves this helper, and the calling test goes on without the file.
void MakeFile(const std::u16string& path)
{
    MSystemFile file;
    ASSERT_FALSE(file.Open(path, MFileMode::Create));
}

std::vector<std::u16string> ListNames(const std::u16string& path)
{
    std::vector<std::u16string> names;
    MFolderReader reader;
    MFolderReader::Entry entry;
    EXPECT_FALSE(reader.Open(path));
    while (reader.Next(entry))
        names.push_back(entry.folder ? entry.name + u'/' : entry.name);
    return names;
}

} // namespace

TEST(MFileSystem, MakesMovesAndDeletes)
{
    MTestFolder folder;
    const std::u16string sub = folder / u"sub", file = folder / u"a.txt", other = folder / u"b.txt";
    EXPECT_FALSE(MFileSystem::MakeFolder(sub));
    EXPECT_TRUE(MFileSystem::MakeFolder(sub)) << "it is there already";
    MakeFile(file);
    MakeFile(folder / u"sub/.a");
    // The system may list names in any order.
    EXPECT_THAT(ListNames(folder.GetPath()), testing::UnorderedElementsAre(u"sub/", u"a.txt"));
    EXPECT_THAT(ListNames(sub), testing::ElementsAre(u".a"));

    EXPECT_TRUE(MFileSystem::RemoveFolder(sub)) << "it isn't empty";
    EXPECT_FALSE(MFileSystem::Move(sub, folder / u"moved"));
    EXPECT_TRUE(MFileSystem::GetAttributes(folder / u"moved/.a"));

    MakeFile(other);
    EXPECT_TRUE(MFileSystem::Move(file, other)) << "must not overwrite";
    EXPECT_TRUE(MFileSystem::GetAttributes(file));

    // On Windows this sets the read-only attribute, which can block deletion, so ClearAttributes
    // comes before Delete.
    std::filesystem::permissions(other, std::filesystem::perms::owner_read);
    EXPECT_FALSE(MFileSystem::ClearAttributes(other));
    EXPECT_FALSE(MFileSystem::Delete(other));
    EXPECT_FALSE(MFileSystem::GetAttributes(other));

    MFolderReader reader;
    EXPECT_TRUE(reader.Open(folder / u"missing"));
}

TEST(MFileSystem, DeletesLinksAndNotWhatTheyLeadTo)
{
    MTestFolder folder;
    const std::u16string target = folder / u"target", link = folder / u"link";
    ASSERT_FALSE(MFileSystem::MakeFolder(target));
    MakeFile(target + u"/kept");
    std::error_code unsupported;
    // Windows may deny links to ordinary users. The error code turns that into a skipped test
    // instead of an exception.
    std::filesystem::create_directory_symlink(target, link, unsupported);
    if (unsupported)
        GTEST_SKIP() << "no links here";

    EXPECT_TRUE(MFileSystem::GetAttributes(link).value().link);
    // A link to a folder counts as both, so code that walks folders has to look at the link flag
    // first.
    EXPECT_TRUE(MFileSystem::GetAttributes(link).value().folder);
    EXPECT_FALSE(MFileSystem::Delete(link));
    EXPECT_FALSE(MFileSystem::GetAttributes(link));
    EXPECT_TRUE(MFileSystem::GetAttributes(target + u"/kept"));
}

TEST(MFileSystem, TellsNamesThatEndWithADotOrBlankFromOthers)
{
    const MTestFolder folder;
    const std::u16string live = folder / u"Live";
    ASSERT_FALSE(MFileSystem::MakeFolder(live));
    MakeFile(live + u"/song");
    // Windows drops a dot or blank at the end of an ordinary path, so "Live." would lead to
    // "Live". MakeFolder would then fail, or the calls below would hit the song in the wrong
    // folder.
    for (const std::u16string& other : { live + u".", live + u" " }) {
        ASSERT_FALSE(MFileSystem::MakeFolder(other));
        EXPECT_THAT(ListNames(other), testing::ElementsAre());
        MakeFile(other + u"/song");
        // Both names would be the same file if the dot were dropped, and the listing would still
        // show "song".
        EXPECT_FALSE(MFileSystem::Move(other + u"/song", other + u"/song."));
        EXPECT_THAT(ListNames(other), testing::ElementsAre(u"song."));
        EXPECT_FALSE(MFileSystem::Delete(other + u"/song."));
        EXPECT_FALSE(MFileSystem::RemoveFolder(other));
        EXPECT_FALSE(MFileSystem::GetAttributes(other));
        EXPECT_THAT(ListNames(live), testing::ElementsAre(u"song"));
    }
}

TEST(MFileSystem, CopesWithLongPaths)
{
    MTestFolder folder;
    std::u16string path = folder.GetPath();
    for (int i = 0; i < 8; ++i) {
        // Eight levels of 51 characters add 408 to the path, well beyond the 260 that Windows
        // traditionally allows.
        path += u'/' + std::u16string(50, u'x');
        ASSERT_FALSE(MFileSystem::MakeFolder(path)) << i;
    }
    MakeFile(path + u"/file");
    EXPECT_THAT(ListNames(path), testing::ElementsAre(u"file"));
    EXPECT_FALSE(MFileSystem::Delete(path + u"/file"));
    // Goes from the innermost folder outwards, since only empty ones can be removed. Each step
    // cuts off 51 characters, a slash and a name of 50.
    for (int i = 0; i < 8; ++i, path.resize(path.size() - 51))
        EXPECT_FALSE(MFileSystem::RemoveFolder(path));
}

TEST(MFileSystem, KnowsTheFoldersOfTheSystem)
{
    // Temporary is the upper limit, so a kind with a higher value would go untested.
    for (int kind = 0; kind <= static_cast<int>(MSystemFolder::Temporary); ++kind) {
        std::u16string path;
        EXPECT_FALSE(MFileSystem::GetFolder(static_cast<MSystemFolder>(kind), path)) << kind;
        EXPECT_TRUE(MFileSystem::IsAbsolute(path)) << kind;
        EXPECT_EQ(path.find(u'\\'), path.npos) << kind;
        EXPECT_FALSE(path.ends_with(u'/')) << kind;
    }
    std::u16string current;
    EXPECT_FALSE(MFileSystem::GetCurrentFolder(current));
    EXPECT_TRUE(MFileSystem::GetAttributes(current).value().folder);
    EXPECT_TRUE(MFileSystem::VolumeAnswers(current));

    EXPECT_EQ(MSystemShell::GetLibraryPath(), MSystemShell::GetProgramPath())
        << "the tests are linked into one program";
    EXPECT_FALSE(MFileSystem::GetAttributes(MSystemShell::GetProgramPath()).value().folder);
}

// Arguments that a shell or a runtime could take apart or run.
static const std::vector<std::u16string> trickyArguments
    = { u"two words", u"say \"hi\" \\", u"", u"$(exit 3); `exit 3`", u"C:\\folder x\\", u"\\\"" };

// The program that the next test runs. It tells with its exit code alone, since other arguments are no failure there.
TEST(MSystemShell, DISABLED_ReceivesArguments)
{
    std::vector<std::u16string> last;
    // Copies character by character, which is right only for ASCII. The tricky arguments must stay
    // within it.
    for (const std::string& argument : testing::internal::GetInjectableArgvs())
        last.emplace_back(argument.begin(), argument.end());
    // Keeps the last six, which drops the program's name and the test flags before them. The
    // minimum keeps the iterator inside the list when there are fewer.
    last.erase(last.begin(), last.end() - std::min(last.size(), trickyArguments.size()));
    std::exit(last == trickyArguments ? 0 : 1);
}

TEST(MSystemShell, RunsAProgramToItsEnd)
{
    // The first flag lets disabled tests run and the filter picks the one above, so the child
    // doesn't run this test again.
    std::vector<std::u16string> arguments
        = { u"--gtest_also_run_disabled_tests", u"--gtest_filter=MSystemShell.DISABLED_ReceivesArguments" };
    arguments.insert(arguments.end(), trickyArguments.begin(), trickyArguments.end());
    int exitCode = -1;
    EXPECT_FALSE(MSystemShell::Open(MSystemShell::GetProgramPath(), arguments, {}, &exitCode));
    EXPECT_EQ(exitCode, 0) << "the program got other arguments";
    // Now the child's last six are the filter flag and five tricky arguments, so it must answer 1.
    // This shows that the 0 before came from a real comparison.
    arguments.pop_back();
    EXPECT_FALSE(MSystemShell::Open(MSystemShell::GetProgramPath(), arguments, {}, &exitCode));
    EXPECT_EQ(exitCode, 1);
    EXPECT_TRUE(MSystemShell::Open(u"no such thing"));
}

TEST(MSystemError, HasTheSystemsOwnWords)
{
    MFolderReader reader;
    const std::u16string text = MSystemError::Describe(reader.Open(u"/no/such/folder"));
    EXPECT_FALSE(text.empty());
    // Windows ends its own messages with a line break, which must not get into the text.
    EXPECT_FALSE(text.ends_with(u'\n'));
    EXPECT_TRUE(MSystemError::Describe({}).empty());
}
