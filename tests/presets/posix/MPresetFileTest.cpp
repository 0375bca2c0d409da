/*
 * Checks that the preset library keeps its contents when two programs write it at once, when a
 * writer runs out of room or is killed, when memory fails, and when its path is a symbolic link.
 * Start runs a function in another process and Succeeds judges how that ended, while a new
 * Instance reads the library as a newcomer would.
 */
#include "core/MGuard.h"
#include "tests/presets/Support.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/posix/OtherProgram.h"

#include <csignal>
#include <filesystem>
#include <sys/resource.h>

TEST_F(Presets, OfTwoProgramsAllArrive)
{
    const auto add = [&](const char* name) {
        for (int i = 0; i < 25; ++i) {
            library.Delete(Add("passing", name));
            Add(name, MString::FromInt64(i));
        }
        return true;
    };
    const pid_t other = Start([&] { return add("other"); });
    add("own");
    EXPECT_TRUE(Succeeds(other));
    // Two programs with 25 rounds each leave 50 presets. A change that overwrote the other
    // program's would lower the count.
    EXPECT_EQ(library.Read().GetPresets().size(), 50u);
    EXPECT_LT(Describe().FindNoCase("passing"), 0);
}

TEST_F(Presets, SurviveAFullDiskAndAProgramThatDiesWhileItWrites)
{
    Add("A", "1");
    for (const bool dies : { false, true }) {
        const pid_t other = Start([&] {
            const rlimit littleRoom = { 100, 100 }, none = { 0, 0 };
            // Ignoring the signal makes a write past the limit fail with an error that the program
            // can report. The default action kills it in the middle of the write.
            signal(SIGXFSZ, dies ? SIG_DFL : SIG_IGN);
            setrlimit(RLIMIT_CORE, &none);
            setrlimit(RLIMIT_FSIZE, &littleRoom);
            value = "2";
            return !commands.Replace(GetPreset(0)) && !user.error.IsEmpty() && Describe() == "A=1";
        });
        EXPECT_EQ(Succeeds(other), !dies);
        EXPECT_EQ(Instance().Describe(), "A=1");
    }
    Add("B", "2");
    // The listing also shows that the failed attempts have left no other file behind.
    EXPECT_THAT(MFile::FindFiles(ExtractFilePath(path), {}), testing::ElementsAre("Testpresets.xml"));
}

TEST_F(Presets, AreChangedWhollyOrNotAtAllWhenMemoryRunsOut)
{
    Add("A", "old");
    bool hasStruck = true;
    // The failing allocation moves one place further each round, until a replacement finishes
    // without reaching it.
    for (long place = 1; hasStruck; ++place) {
        const MString before = Describe();
        const MPreset preset = GetPreset(0);
        value = MString::FromInt64(place);
        bool isDone = false;
        {
            const MMemoryShortage shortage(place, MMemoryShortage::Kind::Once);
            isDone = MGuard("test", false, [&] { return manager.ReplacePreset(preset).has_value(); });
            hasStruck = shortage.HasStruck();
        }
        ASSERT_EQ(Describe(), isDone ? "A=" + value : before) << place;
        ASSERT_EQ(Instance().Describe(), Describe()) << place;
    }
}

TEST_F(Presets, ThatAreLinkedToTheOlderPlaceStayThere)
{
    WriteFile(MString(*this / u"Testpresets.xml"), "<x>" + Preset("A") + "</x>");
    MFile::CreatePath(ExtractFilePath(path));
    std::filesystem::create_symlink("../Testpresets.xml", path.ToU16());
    Add("B", "2");
    EXPECT_EQ(Describe(), "A=1 B=2");
}
