#include "core/MException.h"
#include "gui/draw/ImageFiles.h"
#include "gui/raster/MAlphaMask.h"
#include "io/MMemoryStream.h"

#include <cstdlib>
#include <zlib.h>

namespace {

std::int64_t ReadBigEndian(const unsigned char* bytes)
{
    return std::int64_t(bytes[0]) << 24 | bytes[1] << 16 | bytes[2] << 8 | bytes[3];
}

// Pictures that are large but allowed would take nearly all the time, and show nothing new.
bool IsLarge(std::int64_t width, std::int64_t height)
{
    const double pixels = double(width) * double(height);
    return pixels > 1 << 16 && pixels <= maximalImageFilePixels;
}

// Changed bytes would never get past the checksums of a PNG file's chunks.
MData WithRightChecksums(MData file)
{
    unsigned char* const bytes = file.MakeWritable();
    for (std::int64_t at = 8; at + 12 <= file.Size();) {
        const std::int64_t length = ReadBigEndian(bytes + at);
        if (at + 12 + length > file.Size())
            break;
        const auto checksum = crc32(0, bytes + at + 4, static_cast<uInt>(length + 4));
        at += 8 + length;
        for (const int shift : { 24, 16, 8, 0 })
            bytes[at++] = static_cast<unsigned char>(checksum >> shift);
    }
    return file;
}

// A picture that can be read can be saved, and comes back the same.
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
    if (size < 24 || !IsLarge(ReadBigEndian(data + 16), ReadBigEndian(data + 20)))
        Try(WithRightChecksums(file), LoadFromPNG);
    if (size < 16 || !IsLarge(data[12] | data[13] << 8, data[14] | data[15] << 8))
        Try(file, [](MStream& stream) { return LoadTGA(stream); });
    Try(file, [](MStream& stream) { return MAlphaMask::Load(stream).ToBitmap(MColor::FromRGB(0)); });
    return 0;
}
