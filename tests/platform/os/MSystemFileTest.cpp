/*
 * Tests MSystemFile on real files: mixed reading and writing, large offsets, refused calls and
 * replacement of a whole file. Calls return an error that counts as false on success, and Read
 * hands back the number of bytes separately. The helpers open, use and close a file of their own,
 * so they show what has reached the disk.
 */
#include "platform/os/MSystemFile.h"

#include "platform/os/MFileSystem.h"
#include "tests/support/MTestFolder.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <string>

namespace {

// Reads at most 100 bytes, so a longer file would come back cut off.
std::string ReadAll(const std::u16string& path)
{
    MSystemFile file;
    EXPECT_FALSE(file.Open(path, MFileMode::Read));
    std::string text(100, '\0');
    std::size_t done = 0;
    EXPECT_FALSE(file.Read(text.data(), text.size(), done));
    text.resize(done);
    return text;
}

void WriteAll(const std::u16string& path, const std::string& text)
{
    MSystemFile file;
    EXPECT_FALSE(file.Open(path, MFileMode::Create));
    EXPECT_FALSE(file.Write(text.data(), text.size()));
    EXPECT_FALSE(file.Close());
}

} // namespace

TEST(MSystemFile, ReadsAndWritesInTurns)
{
    MTestFolder folder;
    const std::u16string path = folder / u"\u017Elu\u0165.txt";
    WriteAll(path, "one\r\ntwo\n");

    MSystemFile file;
    ASSERT_FALSE(file.Open(path, MFileMode::Change));
    // The zeros end the string after the 3 + 4 bytes that are read into it.
    char text[8] = {};
    std::size_t done = 0;
    EXPECT_FALSE(file.Read(text, 3, done));
    // Replaces the \r at offset 3. The next read starts at 4 and gets "\ntwo", which shows that no
    // line end is converted.
    EXPECT_FALSE(file.Write("+", 1)); // straight after reading
    EXPECT_FALSE(file.Read(text + 3, 4, done));
    EXPECT_STREQ(text, "one\ntwo");

    EXPECT_FALSE(file.Seek(-2, MFileOrigin::End));
    EXPECT_FALSE(file.Read(text, 5, done));
    EXPECT_EQ(done, 2u) << "a short read at the end is no error";
    EXPECT_TRUE(file.Seek(-1)) << "there is nothing before the start";

    std::int64_t position = 0;
    EXPECT_FALSE(file.Seek(3));
    // Moves from 3 to 4 by reading, so Truncate must cut at the place the caller has reached, even
    // if more was read ahead.
    EXPECT_FALSE(file.Read(text, 1, done));
    EXPECT_FALSE(file.Truncate());
    EXPECT_FALSE(file.GetPosition(position));
    EXPECT_EQ(position, 4);
    EXPECT_FALSE(file.Read(text, 1, done));
    EXPECT_EQ(done, 0u) << "nothing is left of what was cut off";
    EXPECT_FALSE(file.Close());
    EXPECT_EQ(ReadAll(path), "one+");
}

TEST(MSystemFile, ReachesBeyondFourGigabytes)
{
    MTestFolder folder;
    MSystemFile file;
    ASSERT_FALSE(file.Open(folder / u"large", MFileMode::Create));
    // Cut to 32 bits this would become 705,032,704. The test only seeks and writes no data.
    const std::int64_t far = 5'000'000'000;
    std::int64_t position = 0;
    EXPECT_FALSE(file.Seek(far));
    EXPECT_FALSE(file.GetPosition(position));
    EXPECT_EQ(position, far);
}

TEST(MSystemFile, ReportsWhatCannotBeOpened)
{
    MTestFolder folder;
    MSystemFile file;
    EXPECT_EQ(file.Open(folder / u"missing", MFileMode::Read), std::errc::no_such_file_or_directory);
    EXPECT_TRUE(file.Open(folder / u"missing", MFileMode::Change));
    // Unix systems let a folder be opened for reading, so success of the system call alone isn't
    // enough.
    EXPECT_TRUE(file.Open(folder.GetPath(), MFileMode::Read)) << "a folder is no file";
    EXPECT_FALSE(file.IsOpen());

    ASSERT_FALSE(file.Open(folder / u"new", MFileMode::Create));
    // The file is still open for writing here. Opening it again must replace that mode, or the
    // write below would succeed.
    ASSERT_FALSE(file.Open(folder / u"new", MFileMode::Read));
    const std::string text(100000, 'x');
    EXPECT_TRUE(file.Write(text.data(), text.size())) << "opened for reading only";
}

TEST(MSystemFile, ReplacesAnOldFileAsAWhole)
{
    MTestFolder folder;
    const std::u16string finished = folder / u"settings.new", place = folder / u"settings";
    WriteAll(finished, "first");
    EXPECT_FALSE(MFileSystem::Replace(finished, place)) << "also when there is no old one";
    WriteAll(finished, "second");
    std::filesystem::permissions(place, std::filesystem::perms::owner_read); // a write-protected one goes, too
    EXPECT_FALSE(MFileSystem::Replace(finished, place));
    EXPECT_EQ(ReadAll(place), "second");
    EXPECT_FALSE(MFileSystem::GetAttributes(finished));

    EXPECT_TRUE(MFileSystem::Replace(finished, place)) << "there is no new one";
    EXPECT_EQ(ReadAll(place), "second");
}
