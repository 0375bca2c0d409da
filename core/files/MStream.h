#pragma once

#include "core/MObject.h"
#include "core/text/MString.h"
#include "platform/os/MSystemFile.h"

#include <cstdint>
#include <span>

// The byte stream under every file, memory block, compressed or hexadecimal text and connection. Streams stack: one
// that changes the bytes works on another one, which it doesn't own.
//
// A stream overrides what it can do. Everything else raises MException::NotImplemented and changes nothing.
class MStream : public MObject {
public:
    MStream() = default;
    MStream(const MStream&) = delete;
    MStream& operator=(const MStream&) = delete;

    virtual MStream& GetSubStream();

    // Writes all bytes or raises.
    virtual void Write(const void* bytes, int count);
    // Returns the number of bytes delivered: fewer than asked for only at the end, and 0 from then on.
    virtual int Read(void* destination, int count);
    virtual void Flush();
    virtual void Truncate(); // cuts the stream at its present position

    // By default a stream moves forward only, by reading; at the end it stops without an error.
    virtual void Seek(std::int64_t position, MFileOrigin origin = MFileOrigin::Start);
    virtual std::int64_t GetPosition();
    virtual std::int64_t GetSize();
    virtual bool IsEnd();
    virtual bool IsOpen() const { return true; }

    // Text is written as UTF-8; WriteLine ends it with a line feed.
    void WriteString(const MString& text);
    void WriteLine(const MString& text);
    void WriteFiller(int count); // writes zeros as padding

    // Writes the rest of this stream to another one.
    void CopyTo(MStream& target);

    // Raises when the stream ends first.
    void ReadRequired(void* destination, int count);
    [[noreturn]] static void ThrowReadError();

    // Text is read byte by byte, each one a character. A line ends with a line feed or a zero byte; carriage returns
    // are dropped. ReadTextLine returns false at the end, where ReadRequiredLine raises.
    bool ReadTextLine(MString& line);
    MString ReadRequiredLine();
    // Reads a line into a buffer that isn't empty, and ends it with a zero byte. A line that doesn't fit comes in
    // pieces.
    enum class Line { Complete, BufferFull, EndOfStream };
    Line ReadLine(std::span<char> buffer);

    // The rest of the stream, or all of it with rewind: as upper-case hexadecimal digits, or as text in which zero
    // bytes have become line feeds and the other control characters but tabs are gone.
    MString ReadAsHex(bool rewind = false);
    MString ReadAllText(bool rewind = false);
};
