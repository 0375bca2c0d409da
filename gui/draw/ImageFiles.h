#pragma once

#include "gui/raster/MBitmap.h"

class MData;
class MPalettedBitmap;
class MStream;

// Pictures are read from the stream's present position. Damaged files raise, and so do those with more pixels than
// this: a file of a few bytes can claim any size.
constexpr std::int64_t maximalImageFilePixels = 1 << 25;

// Loads any kind of PNG file as a bitmap of the kind Surface.
MBitmap LoadFromPNG(MStream& stream);
void SaveToPNG(const MBitmap& bitmap, MStream& stream);
void SaveToPNG(const MPalettedBitmap& bitmap, MStream& stream);

// Loads a TGA file with 8, 16, 24 or 32 bits a pixel or a palette, plain or run-length encoded.
MBitmap LoadTGA(MStream& stream, MBitmap::Kind kind = MBitmap::Kind::Image);
MBitmap LoadTgaResource(const MData& resource, MBitmap::Kind kind = MBitmap::Kind::Image);
