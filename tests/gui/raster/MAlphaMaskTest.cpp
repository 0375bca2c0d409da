/*
 * Builds mask files word by word in memory and loads them. One good file shows how sectors of 16
 * by 16 pixels are laid out, and damaged ones must each fail with their own message.
 */
#include "gui/raster/MAlphaMask.h"
#include "core/MData.h"
#include "core/MException.h"
#include "gui/raster/MBitmap.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

namespace {

using Words = std::vector<std::uint32_t>;
constexpr std::uint32_t terminator = 0x4B53414D;

MAlphaMask Load(const Words& words)
{
    return MAlphaMask::Load(MData::Copy(words.data(), static_cast<int>(words.size() * 4)));
}

TEST(MAlphaMask, ReadsUniformAndDetailedSectors)
{
    // Five words of header begin with the size, and 18 by 17 pixels need two sectors by two. State
    // 0 is followed by one coverage, of which the low byte counts, so 0x107 gives 7. State 1 is
    // followed by 256 bytes.
    Words words{ 18, 17, 0, 0, 0, 0, 0x107, 1 };
    for (std::uint32_t i = 0; i < 64; ++i)
        words.push_back(0x03020100 + i * 0x04040404);
    words.insert(words.end(), { 0, 8, 0, 9, terminator });

    const MAlphaMask mask = Load(words);
    EXPECT_EQ(mask.GetSize(), (MSize{ 18, 17 }));
    EXPECT_EQ(mask.GetCoverage(15, 15), 7);
    // Column 1, row 8 of the second sector is byte 8 * 16 + 1 = 129, and each byte holds its own
    // index.
    EXPECT_EQ(mask.GetCoverage(17, 8), 129);
    EXPECT_EQ(mask.GetCoverage(0, 16), 8);
    EXPECT_EQ(mask.GetCoverage(17, 16), 9);
    EXPECT_EQ(mask.ToBitmap({ 1, 2, 3, 127 }).At(17, 8), (MColor{ 1, 2, 3, 64 }));
}

TEST(MAlphaMask, RefusesDamagedFiles)
{
    const char* const cutShort = "Could not read required data from stream.";
    // The fourth file has 4 of the 256 bytes its sector needs. The last one has a size that is
    // accepted, but its data ends after one sector.
    for (const auto& [words, message] : std::initializer_list<std::pair<Words, const char*>>{
             { { 1, 1, 0, 0, 0, 2 }, "Invalid file contents. Invalid sector state." },
             { { 1, 1, 0, 0, 0, 0, 0, 0 }, "Invalid file contents. No alpha mask terminator found." },
             { { 0xFFFFFFFF, 1, 0, 0, 0 }, "Invalid file contents. Invalid alpha mask size." },
             { { 1, 1, 0, 0, 0, 1, terminator }, cutShort },
             { { 500000, 500000, 0, 0, 0, 0, 0 }, cutShort },
         })
        try {
            Load(words);
            ADD_FAILURE() << message;
        } catch (const MException& error) {
            EXPECT_EQ(error.GetMessage(), MString(message));
        }
}

} // namespace
