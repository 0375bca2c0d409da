#include "core/MException.h"
#include "gui/draw/ImageFiles.h"
#include "gui/raster/MAlphaMask.h"
#include "io/MMemoryStream.h"

#include <cstdlib>
#include <zlib.h>

namespace {

// Changed bytes would never get past the checksums of a PNG file's chunks.
MData WithRightChecksums(MData file)
{
    unsigned char* const bytes = file.MakeWritable();
    for (std::int64_t at = 8; at + 12 <= file.Size();) {
        const std::int64_t length
            = std::int64_t(bytes[at]) << 24 | bytes[at + 1] << 16 | bytes[at + 2] << 8 | bytes[at + 3];
        if (at + 12 + length > file.Size())
            break;
        const auto checksum = crc32(0, bytes + at + 4, static_cast<uInt>(length + 4));
        at += 8 + length;
        for (const int shift : { 24, 16, 8, 0 })
            bytes[at++] = static_cast<unsigned char>(checksum >> shift);
    }
    return file;
}

// What can be read can be saved, and comes back the same.
template <typename Load>
void Try(const MData& file, Load load)
{
    MBitmap picture;
    try {
        MMemoryStream stream(file);
        picture = load(stream);
    } catch (const MException&) {
    }
    if (picture.IsEmpty() || picture.GetPixels().size() > 1024)
        return;
    MMemoryStream saved;
    SaveToPNG(picture, saved);
    saved.Seek(0);
    if (!std::ranges::equal(LoadFromPNG(saved).GetPixels(), picture.GetPixels()))
        std::abort();
}

} // namespace

// Icons of any folder that the user looks into, and the pictures and masks of style files.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    const MData file = MData::Copy(data, static_cast<int>(size));
    Try(WithRightChecksums(file), LoadFromPNG);
    Try(file, [](MStream& stream) { return LoadTGA(stream); });
    Try(file, [](MStream& stream) { return MAlphaMask::Load(stream).ToBitmap(MColor::FromRGB(0)); });
    return 0;
}
