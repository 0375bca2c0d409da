#include "io/MMD5Stream.h"

#include <bit>

namespace {

std::uint32_t LoadWord(const unsigned char* bytes)
{
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | std::uint32_t(bytes[3]) << 24;
}

void StoreWord(unsigned char* bytes, std::uint32_t word)
{
    for (int i = 0; i < 4; ++i)
        bytes[i] = static_cast<unsigned char>(word >> 8 * i);
}

// RFC 1321, 3.4: the integer part of 4294967296 * abs(sin(i + 1)).
constexpr std::uint32_t sines[64] = { 0xD76AA478, 0xE8C7B756, 0x242070DB, 0xC1BDCEEE, 0xF57C0FAF, 0x4787C62A,
    0xA8304613, 0xFD469501, 0x698098D8, 0x8B44F7AF, 0xFFFF5BB1, 0x895CD7BE, 0x6B901122, 0xFD987193, 0xA679438E,
    0x49B40821, 0xF61E2562, 0xC040B340, 0x265E5A51, 0xE9B6C7AA, 0xD62F105D, 0x02441453, 0xD8A1E681, 0xE7D3FBC8,
    0x21E1CDE6, 0xC33707D6, 0xF4D50D87, 0x455A14ED, 0xA9E3E905, 0xFCEFA3F8, 0x676F02D9, 0x8D2A4C8A, 0xFFFA3942,
    0x8771F681, 0x6D9D6122, 0xFDE5380C, 0xA4BEEA44, 0x4BDECFA9, 0xF6BB4B60, 0xBEBFBC70, 0x289B7EC6, 0xEAA127FA,
    0xD4EF3085, 0x04881D05, 0xD9D4D039, 0xE6DB99E5, 0x1FA27CF8, 0xC4AC5665, 0xF4292244, 0x432AFF97, 0xAB9423A7,
    0xFC93A039, 0x655B59C3, 0x8F0CCC92, 0xFFEFF47D, 0x85845DD1, 0x6FA87E4F, 0xFE2CE6E0, 0xA3014314, 0x4E0811A1,
    0xF7537E82, 0xBD3AF235, 0x2AD7D2BB, 0xEB86D391 };

constexpr int rotations[4][4] = { { 7, 12, 17, 22 }, { 5, 9, 14, 20 }, { 4, 11, 16, 23 }, { 6, 10, 15, 21 } };

} // namespace

MMD5Stream::MMD5Stream()
    : MHashStream(64)
{
    Init();
}

void MMD5Stream::Init()
{
    MHashStream::Init();
    state = { 0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476 };
    blockCount = 0;
}

void MMD5Stream::ProcessBlock(std::span<const unsigned char> bytes)
{
    ++blockCount;
    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        std::uint32_t mixed;
        int word;
        switch (i / 16) {
        case 0:
            mixed = (b & c) | (~b & d), word = i;
            break;
        case 1:
            mixed = (d & b) | (~d & c), word = 5 * i + 1;
            break;
        case 2:
            mixed = b ^ c ^ d, word = 3 * i + 5;
            break;
        default:
            mixed = c ^ (b | ~d), word = 7 * i;
            break;
        }
        const std::uint32_t sum = a + mixed + sines[i] + LoadWord(&bytes[4 * (word % 16)]);
        a = d;
        d = c;
        c = b;
        b += std::rotl(sum, rotations[i / 16][i % 4]);
    }
    state = { state[0] + a, state[1] + b, state[2] + c, state[3] + d };
}

void MMD5Stream::Finish()
{
    const std::uint64_t length = 64 * blockCount + GetWaitingCount();
    const std::uint64_t bits = 8 * length;
    static constexpr unsigned char padding[64] = { 0x80 };
    Write(padding, static_cast<int>((119 - length % 64) % 64 + 1));
    unsigned char size[8];
    StoreWord(size, static_cast<std::uint32_t>(bits));
    StoreWord(size + 4, static_cast<std::uint32_t>(bits >> 32));
    Write(size, sizeof(size));
}

void MMD5Stream::WriteDigest(MStream& target) const
{
    unsigned char digest[sizeof state];
    for (int i = 0; i < 4; ++i)
        StoreWord(digest + 4 * i, state[i]);
    target.Write(digest, sizeof(digest));
}
