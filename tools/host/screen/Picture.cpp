/*
 * Compresses a picture in memory with libpng, then writes it to a file.
 */
#include "tools/host/screen/Picture.h"

#include <png.h>

#include <fstream>
#include <stdexcept>

namespace host {

void Picture::SaveAsPng(const std::filesystem::path& file) const
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = size.width;
    image.height = size.height;
    // On a little-endian machine, 0xFFRRGGBB lies in memory as blue, green, red, alpha.
    image.format = PNG_FORMAT_BGRA;
    // An upper bound at first; libpng replaces it with the true length, which is what gets
    // written.
    png_alloc_size_t count = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::vector<char> bytes(count);
    if (!png_image_write_to_memory(&image, bytes.data(), &count, 0, pixels.data(), 0, nullptr)
        || !std::ofstream(file, std::ios::binary).write(bytes.data(), static_cast<std::streamsize>(count)).flush())
        throw std::runtime_error("The picture " + file.string() + " can't be written.");
}

} // namespace host
