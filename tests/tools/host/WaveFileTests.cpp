#include "tests/support/MTestFolder.h"
#include "tools/host/sound/Signal.h"
#include "tools/host/sound/WaveFile.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace host;

TEST(WaveFile, GivesBackWhatItWrote)
{
    const MTestFolder folder;
    const std::filesystem::path file = folder / u"sound.wav";
    Sound sound = Signal::Generate("noise:2", 96000, 1001);
    sound.channels.push_back(Signal::Generate("sweep", 96000, 1001).channels.front());
    WriteWave(file, sound);
    const Sound read = ReadWave(file);
    EXPECT_EQ(read.rate, 96000);
    EXPECT_EQ(read.channels, sound.channels);
}

TEST(WaveFile, ReadsWholeNumbersAndRefusesDamage)
{
    const MTestFolder folder;
    const std::filesystem::path file = folder / u"sound.wav";
    // One channel of 24 bits at 8000 Hz: the most negative sample, half, and a size that promises more than there is.
    const std::string head("RIFF\0\0\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1F\0\0\0\0\0\0\x03\0\x18\0", 36);
    const std::string data("data\xFF\0\0\0\0\0\x80\0\0\x40", 14);
    const auto read = [&](const std::string& bytes) {
        std::ofstream(file, std::ios::binary) << bytes;
        return ReadWave(file);
    };
    EXPECT_THAT(read(head + data).channels, testing::ElementsAre(testing::ElementsAre(-1.0f, 0.5f)));
    for (const std::size_t length : { 0, 3, 11, 20, 30 })
        EXPECT_THROW(read(head.substr(0, length)), std::runtime_error) << "cut to " << length;
}
