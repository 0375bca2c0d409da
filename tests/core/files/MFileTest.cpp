/*
 * Checks file operations, searches and path functions against the real file system. Each MFileTest
 * gets its own folder, and root is its path as the text from which the tests build names. Searches
 * give names relative to the place searched, or to a root that the caller sets. The MFilePath
 * tests at the end work on text alone, except where MakeAbsolute needs the current directory.
 */
#include "core/files/MFile.h"

#include "core/MException.h"
#include "core/files/MDirectoryIterator.h"
#include "core/files/MFilePath.h"
#include "platform/os/MFileSystem.h"
#include "platform/os/MSystemFile.h"
#include "tests/support/MTestFolder.h"
#include "tests/support/PrintText.h"

#include <filesystem>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Open returns something that is false on success. The assertion leaves only this helper, so the
// calling test goes on after a failure.
void MakeFile(const MString& path)
{
    ASSERT_FALSE(MSystemFile().Open(path.ToU16(), MFileMode::Create)) << testing::PrintToString(path);
}

class MFileTest : public testing::Test {
protected:
    // Has to stay before root, which is initialised from it.
    MTestFolder folder;
    MString root = MString(folder.GetPath());
};

} // namespace

TEST_F(MFileTest, MakesAndDeletesWholeTrees)
{
    MFile::CreatePath(root + "/a/b/c");
    // Creating a path that already exists is no error.
    MFile::CreatePath(root + "/a/b");
    MakeFile(root + "/a/b/c/1");
    MakeFile(root + "/a/.x");
    MakeFile(root + "/outside");
    // Takes the error where links cannot be made, and the test then runs without one.
    std::error_code noLinks;
    // The link leads back to the test folder, so a deletion that followed it would remove the file
    // outside as well.
    std::filesystem::create_directory_symlink(folder.GetPath(), folder / u"a/b/link", noLinks);

    MStringList visited;
    // The content is visited before its folder, the order in which a tree can be deleted.
    MFile::EnumerateDirectory(root + "/a/b/c",
        [&](const MString& path, bool isFolder) { visited.Add(MakeRelativePath(path, root) + (isFolder ? "/" : "")); });
    EXPECT_EQ(visited.Join(" "), "a/b/c/1 a/b/c/");

    // With true the folder itself stays, but all inside it goes, the name with a leading dot
    // included.
    MFile::DeleteTree(root + "/a", true);
    EXPECT_TRUE(MFile::DirectoryExists(root + "/a"));
    EXPECT_TRUE(MFile::FindFiles(root + "/a", { .folders = true }).IsEmpty());
    EXPECT_TRUE(MFile::Exists(root + "/outside")) << "what a link leads to stays";
    MFile::DeleteTree(root + "/a");
    EXPECT_FALSE(MFile::Exists(root + "/a"));
}

TEST_F(MFileTest, SaysWhatFailedAndWhy)
{
    const MString missing = root + "/missing";
    // Gives an empty text when nothing is thrown, which then fails the match.
    const auto getMessage = [](auto operation) {
        try {
            operation();
        } catch (const MException& error) {
            return error.GetMessage();
        }
        return MString();
    };
    // Asks for more text after the given start, as the system's reason follows there in words that
    // differ between systems. The start is captured by value because the matcher outlives this
    // call.
    const auto startsWith = [](const MString& start) {
        return testing::Truly([start](const MString& text) {
            return text.Mid(0, start.Length()) == start && text.Length() > start.Length();
        });
    };
    EXPECT_THAT(getMessage([&] { MFile::Delete(missing); }), startsWith("Could not delete file \"" + missing + "\". "));
    EXPECT_THAT(getMessage([&] { MFile::RemoveDirectory(missing); }),
        startsWith("Could not remove directory \"" + missing + "\". "));
    EXPECT_THAT(getMessage([&] { MFile::Rename(missing, root); }),
        startsWith("Could not rename file \"" + missing + "\" to \"" + root + "\". "));
    EXPECT_THAT(getMessage([&] { MDirectoryIterator(missing, {}); }),
        startsWith("Could not access path \"" + missing + "\" to get file list. "));
    MakeFile(root + "/file");
    // A file stands where a folder is needed. The expected start ends at that name, so the message
    // may name it or the whole path.
    EXPECT_THAT(getMessage([&] { MFile::CreatePath(root + "/file/x"); }),
        startsWith("Could not create path \"" + root + "/file"));
}

TEST_F(MFileTest, RenamesEvenWhenOnlyAnAccentChanges)
{
    MakeFile(root + "/Cafe");
    MFile::Rename(root + "/Cafe", root + u"/Café");
    // Renaming a file to its own name is allowed and must not lose it.
    MFile::Rename(root + u"/Café", root + u"/Café");
    EXPECT_THAT(MFile::FindFiles(root, {}), ElementsAre(u"Café"));
}

TEST_F(MFileTest, FindsFilesByTheirType)
{
    MFile::CreatePath(root + "/sub/empty");
    for (const char* name : { "/b.txt", "/A.WAV", "/.a", "/sub/c.mp3" })
        MakeFile(root + name);
    const MFileTypeFilters sounds = { { "Sounds", "wav;mp3" }, { "Notes", "md" } };

    // Without recursive only the folder's own files are found, in an order that ignores case.
    EXPECT_THAT(MFile::FindFiles(root, {}), ElementsAre(".a", "A.WAV", "b.txt"));
    EXPECT_THAT(MFile::FindFiles(root, { .folders = true, .files = false }), ElementsAre("sub"));
    // The extensions of all filters count, again without case: wav finds A.WAV.
    EXPECT_THAT(MFile::FindFiles(root, { .recursive = true, .filters = sounds }), ElementsAre("A.WAV", "sub/c.mp3"));
    // Refusing to enter sub leaves the three files directly in root.
    const MFile::Search notSub = { .recursive = true, .enter = [&](const MString& path) { return path == root; } };
    EXPECT_EQ(MFile::FindFiles(root, notSub).Count(), 3);
    EXPECT_TRUE(MFile::FindFiles(root + "/missing", {}).IsEmpty());
    // A search may start at a file, which is then its only candidate and still has to pass the
    // filters.
    EXPECT_THAT(MFile::FindFiles(root + "/sub/c.mp3", { .filters = sounds }), ElementsAre("c.mp3"));
    // Starting at the folder or at the file gives the same name once root says what it is relative
    // to.
    for (const char* path : { "/sub", "/sub/c.mp3" })
        EXPECT_THAT(MFile::FindFiles(root + path, { .filters = sounds, .root = root }), ElementsAre("sub/c.mp3"));
    EXPECT_TRUE(MFile::FindFiles(root + "/b.txt", { .filters = sounds }).IsEmpty());

    std::error_code noLinks;
    // The link leads back to the root, so a search that followed it would find the same files
    // again under sub/back.
    std::filesystem::create_directory_symlink(folder.GetPath(), folder / u"sub/back", noLinks);
    EXPECT_THAT(MFile::FindFiles(root, { .recursive = true, .filters = sounds }), ElementsAre("A.WAV", "sub/c.mp3"));
}

TEST(MFile, KnowsTheSystemsFolders)
{
    const MString data = MFile::GetSystemPath(MFile::UserData);
    EXPECT_EQ(MFilePath::GetFileName(data), "Corvane");
    EXPECT_EQ(data.Find(u'\\'), -1);
    EXPECT_EQ(MFile::GetSystemPath(MFile::User), ExtractFilePath(MFile::GetSystemPath(MFile::UserDocuments)));
    EXPECT_TRUE(MFile::IsDirectory(MFile::GetSystemPath(MFile::Temp)));
    EXPECT_TRUE(MFile::IsDirectory(MFile::GetCurrentDirectory()));
}

TEST(MFilePath, JoinsAndRelates)
{
    struct Case {
        const char* base;
        const char* relative;
        const char* joined;
    };
    // Each ".." takes one folder off the base: "a" with "../../b" loses a, and the ".." left over
    // stays in front. A slash at the start of the relative part does not make it absolute.
    for (const Case& c : { Case{ "a/b", "../c", "a/c" }, Case{ "a", "../b", "b" }, Case{ "../", "../x", "../../x" },
             Case{ "C:/x/", "/y", "C:/x/y" }, Case{ "C:\\x", "y", "C:\\x/y" }, Case{ "a/b/c", "..", "a/b/" },
             Case{ "", "x", "x" }, Case{ "x", "", "x" }, Case{ "a", "../../b", "../b" } })
        EXPECT_EQ(JoinPath(c.base, c.relative), c.joined) << c.base << " and " << c.relative;

    // From a/x one step up leads to a, and from there b/c follows.
    EXPECT_EQ(MakeRelativePath("a/b/c", "a/x"), "../b/c");
    EXPECT_EQ(MakeRelativePath("A/b", "a"), "b");
    // With no common start the path comes back unchanged.
    EXPECT_EQ(MakeRelativePath("d/y", "c/a"), "d/y");
    EXPECT_EQ(MakeRelativePath("a/B", "A/b"), "");
}

TEST(MFilePath, TakesPathsApart)
{
    struct Case {
        const char* path;
        const char* folder;
        const char* title;
        const char* extension;
        const char* stripped;
        const char* replaced;
    };
    // Only the last dot of the file name counts, so the one in a.d is no extension. "x." has an
    // empty extension: stripping leaves the dot, and setting one adds no second dot.
    for (const Case& c : {
             Case{ "C:/a/x.tar.gz", "C:/a", "x.tar", "gz", "C:/a/x.tar", "C:/a/x.tar.xml" },
             Case{ "C:/a.d/file", "C:/a.d", "file", "", "C:/a.d/file", "C:/a.d/file.xml" },
             Case{ "a\\b.c", "a", "b", "c", "a\\b", "a\\b.xml" },
             Case{ "x.", "", "x", "", "x.", "x.xml" },
         }) {
        EXPECT_EQ(ExtractFilePath(c.path), c.folder) << c.path;
        EXPECT_EQ(MFilePath::GetFileTitle(c.path), c.title) << c.path;
        EXPECT_EQ(MFilePath::GetExtension(c.path), c.extension) << c.path;
        EXPECT_EQ(MFilePath::StripExtension(c.path), c.stripped) << c.path;
        EXPECT_EQ(MFilePath::SetExtension(c.path, "xml"), c.replaced) << c.path;
    }
}

TEST(MFilePath, MakesPathsAbsolute)
{
    const MString current = MFile::GetCurrentDirectory();
    EXPECT_EQ(MFilePath::MakeAbsolute("rel\\f.txt"), current + "/rel/f.txt");
    EXPECT_EQ(MFilePath::MakeAbsolute(""), "");
    // The double slash at the start names a server and stays, while the slash at the end goes.
    EXPECT_EQ(MFilePath::MakeAbsolute("//server/share/"), "//server/share");
    EXPECT_EQ(MFilePath::MakeAbsolute(current + "/"), current);
}
