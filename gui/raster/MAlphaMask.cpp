/*
 * Loads coverage masks from the sector format or a bitmap's alpha, and turns them into runs or a
 * coloured surface. Load reads the sectors and checks the terminator before it creates the mask,
 * then copies pixel by pixel and drops what sticks out on the right and at the bottom. Runs are a
 * snapshot: SetCoverage and GetRow don't update them, so BuildRuns belongs after the last change.
 * Create discards them.
 */
#include "gui/raster/MAlphaMask.h"

#include "core/files/ThrowInvalidContents.h"
#include "gui/raster/Blend.h"
#include "gui/raster/MBitmap.h"
#include "io/MMemoryStream.h"

#include <array>

// A mask file holds little-endian words: width, height, three without meaning, then the sectors of 16 by 16 pixels row
// by row, and "MASK". A sector is the word 0 and a word with the coverage of all its pixels, or the word 1 and 256
// bytes.
namespace {

constexpr int sectorSide = 16;
// At this limit columns times rows is 32767 * 32767 = 1,073,676,289, so the sector count in Load
// still fits an int.
constexpr std::uint32_t maximalSide = 32767 * sectorSide; // the format counts sectors in 16 bits
constexpr std::uint32_t terminator = 'M' | 'A' << 8 | 'S' << 16 | 'K' << 24;
using Sector = std::array<std::uint8_t, sectorSide * sectorSide>;

std::uint32_t ReadWord(MStream& stream)
{
    std::uint32_t word;
    stream.ReadRequired(&word, sizeof word);
    return word;
}

Sector ReadSector(MStream& stream)
{
    Sector sector;
    const std::uint32_t state = ReadWord(stream);
    // A uniform sector keeps only the low byte of its second word.
    if (state == 0)
        sector.fill(static_cast<std::uint8_t>(ReadWord(stream)));
    else if (state == 1)
        stream.ReadRequired(sector.data(), sizeof sector);
    else
        ThrowInvalidContents("Invalid sector state.");
    return sector;
}

// Rounds up: 16 pixels need one sector, 17 need two, and 0 need none.
int CountSectors(int pixels)
{
    return (pixels + sectorSide - 1) / sectorSide;
}

} // namespace

MAlphaMask MAlphaMask::FromAlphaOf(const MBitmap& bitmap)
{
    MAlphaMask mask(bitmap.GetSize());
    std::ranges::transform(bitmap.GetPixels(), mask.coverages.begin(), &MColor::alpha);
    return mask;
}

MAlphaMask MAlphaMask::Load(MStream& stream)
{
    std::array<std::uint32_t, 5> header;
    stream.ReadRequired(header.data(), sizeof header);
    if (header[0] > maximalSide || header[1] > maximalSide)
        ThrowInvalidContents("Invalid alpha mask size.");
    const MSize size{ static_cast<int>(header[0]), static_cast<int>(header[1]) };

    // Memory is taken for what the file holds, not for what its header claims.
    const int columns = CountSectors(size.width);
    std::vector<Sector> sectors;
    for (int left = columns * CountSectors(size.height); left > 0; --left)
        sectors.push_back(ReadSector(stream));
    if (ReadWord(stream) != terminator)
        ThrowInvalidContents("No alpha mask terminator found.");

    MAlphaMask mask(size);
    for (int y = 0; y < mask.size.height; ++y)
        for (int x = 0; x < mask.size.width; ++x) {
            // With a width of 40 there are 3 columns. Pixel (20, 18) is then in sector 1 * 3 + 1 =
            // 4, at byte 2 * 16 + 4 = 36.
            const Sector& sector = sectors[y / sectorSide * columns + x / sectorSide];
            mask.SetCoverage(x, y, sector[y % sectorSide * sectorSide + x % sectorSide]);
        }
    return mask;
}

MAlphaMask MAlphaMask::Load(const MData& file)
{
    MMemoryStream stream(file);
    return Load(stream);
}

void MAlphaMask::Create(MSize newSize)
{
    *this = {};
    if (newSize.IsEmpty())
        return;
    // The vector is empty here, so resizing sets every coverage to 0. The size follows last: if
    // the allocation throws, the mask stays 0 by 0.
    coverages.resize(std::size_t(newSize.width) * newSize.height);
    size = newSize;
}

void MAlphaMask::BuildRuns()
{
    const auto isCovered = [](std::uint8_t coverage) { return coverage != 0; };
    runs.clear();
    for (int y = 0; y < size.height; ++y) {
        const std::uint8_t* const row = GetRow(y);
        const std::uint8_t* const rowEnd = row + size.width;
        // A row with the coverages 0 0 9 7 0 5 gives two runs: left 2 with count 2, and left 5
        // with count 1.
        for (auto start = std::find_if(row, rowEnd, isCovered); start != rowEnd;) {
            const auto end = std::find_if_not(start, rowEnd, isCovered);
            runs.push_back({ y, static_cast<int>(start - row), static_cast<int>(end - start) });
            start = std::find_if(end, rowEnd, isCovered);
        }
    }
    // Set even when no run was found, which tells a wholly uncovered mask from one whose runs were
    // not built.
    hasRuns = true;
}

MBitmap MAlphaMask::ToBitmap(MColor color) const
{
    MBitmap bitmap(size, MBitmap::Kind::Surface);
    std::ranges::transform(coverages, bitmap.GetPixels().begin(),
        [color](int coverage) { return color.WithAlpha(Weigh(color.alpha, coverage)); });
    return bitmap;
}
