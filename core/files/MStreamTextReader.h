#pragma once

#include "core/text/MEncoding.h"

#include <vector>

// Reads a stream line by line in any encoding. The encoding may change between two lines, when a document declares it.
// It reads ahead: the stream's position means nothing to others until it is at its end.
class MStreamTextReader {
public:
    MStreamTextReader(MStream& stream, const MEncoding::Codec& codec);

    void SetCodec(const MEncoding::Codec& newCodec) { codec = &newCodec; }
    // A line ends with a line feed or a zero character; carriage returns are dropped. False at the end.
    bool ReadLine(MString& line);
    // Reads all buffered lines at once, joined by line feeds, which is faster than ReadLine. A later SetCodec doesn't
    // affect lines that were already returned.
    bool ReadLines(MString& lines);

private:
    // Reads more bytes into the buffer, after those still unread; false when the stream has ended.
    bool Refill();
    std::size_t FindLineEnd(std::size_t from) const;

    MStream& stream;
    const MEncoding::Codec* codec;
    std::vector<unsigned char> buffer;
    std::size_t position = 0; // of the first unread byte
    std::size_t end = 0; // of the valid bytes
};
