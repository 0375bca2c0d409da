#include "tests/support/MTestFolder.h"
#include "tools/host/Machine.h"
#include "tools/host/SharedLibrary.h"
#include "tools/host/commands/Program.h"
#include "tools/host/sound/WaveFile.h"

#include <gmock/gmock.h>

#include <fstream>
#include <sstream>

using namespace host;
using testing::HasSubstr;

// The whole program, with the small gain plugin that the project builds for such trials: its side chain is added to the
// input, a gain of 0.5 leaves the sum as it is, and a held note silences it.
class Program : public testing::Test {
protected:
    int Run(std::vector<std::string> words)
    {
        out.str("");
        error.str("");
        return RunProgram(words, out, error);
    }

    std::string Path(const char* name) const { return (folder / name).string(); }

    const MTestFolder own;
    const std::filesystem::path folder = own.GetPath();
    const std::string gain = (machine::ProgramFolder() / ".." / ".." / "tests" / "host"
        / (std::string("gain") + SharedLibrary::Extension()))
                                 .string();
    std::ostringstream out, error;
};

TEST_F(Program, ShowsThePluginInBothFormats)
{
    ASSERT_EQ(Run({ "info", gain }), 0) << error.str();
    for (const char* text : { "VST 2\n", "VST 3\n", "Gain (0x4761696E)", "Sidechain (2 channels, auxiliary, inactive)",
             "refused, then 2 channels out", "0.00 dB" })
        EXPECT_THAT(out.str(), HasSubstr(text));
}

TEST_F(Program, SendsEverythingThroughThePlugin)
{
    // 0.25 from the input and 0.5 from the side chain, doubled from sample 100 on, silent while the note is held.
    // Blocks of 100 put the gain on a border, where both formats are exact, and the notes inside.
    ASSERT_EQ(Run({ "run", gain, "--input", "dc:0.25", "--side-chain", "dc:0.5", "--length", "450", "--block", "100",
                  "--automate", "Gain=100:1", "--midi", "210:90 3C 64", "--midi", "320:80 3C 00", "--output",
                  Path("out.wav") }),
        0)
        << error.str();
    EXPECT_THAT(out.str(), HasSubstr("Both formats give the same samples."));
    const Sound sound = ReadWave(folder / "out.wav");
    ASSERT_EQ(sound.channels.size(), 2u);
    ASSERT_EQ(sound.Frames(), 450u);
    for (const auto& [frame, value] : { std::pair(0, 0.75f), { 99, 0.75f }, { 100, 1.5f }, { 209, 1.5f }, { 210, 0.0f },
             { 319, 0.0f }, { 320, 1.5f }, { 449, 1.5f } })
        EXPECT_EQ(sound.channels[1][frame], value) << "at sample " << frame;
}

TEST_F(Program, KeepsStates)
{
    ASSERT_EQ(Run({ "state", gain, "--set", "Gain=0.25", "--damage", "50", "--save", Path("gain.state") }), 0)
        << error.str();
    EXPECT_THAT(out.str(), HasSubstr("Each format takes the other's state."));
    ASSERT_EQ(Run({ "run", gain, "--state", Path("gain.state"), "--input", "dc:1", "--print", "7" }), 0) << error.str();
    EXPECT_THAT(out.str(), HasSubstr("sample 7: 0.5 0.5"));
}

TEST_F(Program, StandsStress)
{
    EXPECT_EQ(Run({ "stress", gain, "--seconds", "1", "--instances", "6" }), 0) << out.str() << error.str();
    EXPECT_THAT(out.str(), HasSubstr("; 0 references"));
}

TEST_F(Program, SaysWhatIsWrong)
{
    std::ofstream(folder / "text.dll") << "no library";
    struct Case {
        std::vector<std::string> words;
        const char* sentence;
    };
    for (const Case& c : std::initializer_list<Case>{
             { { "fly" }, "There is no command fly" },
             { { "run", gain, "--fly" }, "There is no option --fly" },
             { { "info", Path("none.dll") }, "There is no library" },
             { { "info", Path("text.dll") }, "can't be loaded" },
             { { "info", gain, "--host-version", "0" }, "refuses a host of VST version 0" },
             { { "run", gain, "--set", "Volume=1" }, "has no parameter named \"Volume\"" },
             { { "run", gain, "--set", "Gain=2" }, "takes 0 to 1, not 2" },
             { { "run", gain, "--input", Path("text.dll") }, "is no WAV file" },
             { { "run", gain, "--block", "many" }, "needs a number, and \"many\" is none" },
         }) {
        EXPECT_EQ(Run(c.words), 1) << c.sentence;
        EXPECT_THAT(error.str(), HasSubstr(c.sentence));
        EXPECT_EQ(error.str().find('\n'), error.str().size() - 1) << "more than one line: " << error.str();
    }
}
