#pragma once

#include "core/files/ThrowInvalidContents.h"

#include <bit>
#include <cstdint>
#include <string_view>

class MStream;

// Helpers of all readers of sound files: they decode fields of headers, and refuse a file.

// Decodes a signed integer of 1 to 4 bytes.
template <std::endian order, int width>
std::int32_t DecodeInteger(const unsigned char* bytes)
{
    std::uint32_t bits = 0;
    for (int i = 0; i < width; ++i)
        bits |= std::uint32_t{ bytes[order == std::endian::big ? i : width - 1 - i] } << (24 - 8 * i);
    return static_cast<std::int32_t>(bits) >> (32 - 8 * width);
}

template <int width>
inline constexpr auto LittleEndian = DecodeInteger<std::endian::little, width>;
template <int width>
inline constexpr auto BigEndian = DecodeInteger<std::endian::big, width>;

inline bool HasTag(const unsigned char* bytes, std::string_view tag)
{
    return std::string_view(reinterpret_cast<const char*>(bytes), tag.size()) == tag;
}

std::int64_t GetRemainingSize(MStream& stream);

// Reads `count` bytes, or raises "Invalid file contents." with `reason` when the file ends first.
void ReadOrRefuse(MStream& stream, void* destination, int count, const char* reason);
