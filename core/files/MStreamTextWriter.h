#pragma once

#include "core/text/MEncoding.h"

// Writes texts to a stream in any encoding, buffered.
class MStreamTextWriter {
public:
    MStreamTextWriter(MStream& stream, const MEncoding::Codec& codec)
        : stream(stream)
        , codec(codec)
    {
    }

    void WriteText(const MString& text)
    {
        pending += text;
        if (pending.Length() > 4096)
            Close();
    }
    // Append only buffers and never writes to the stream, so a piece may end in the middle of a surrogate pair.
    void Append(char16_t character) { pending += character; }
    void Append(std::string_view piece) { pending.Append(piece); }
    void Append(std::u16string_view piece) { pending.Append(piece); }
    void WriteLine(const MString& text);
    // Writes what is still waiting. Without it the end of the text is missing: errors have to reach the caller, so
    // this can't be left to the destructor.
    void Close();

private:
    MStream& stream;
    const MEncoding::Codec& codec;
    MString pending;
    std::string bytes;
};
