#include "io/network/MHTTPReply.h"

#include "core/files/MStream.h"

#include <algorithm>

namespace {

[[noreturn]] void ThrowMalformed(const char* message)
{
    throw MException(message, MException::MalformedReply);
}

MString Trimmed(MString text)
{
    text.Trim();
    return text;
}

// Counts the bytes of the headers, so that a server can't use up memory with an endless line.
class HeaderStream final : public MStream {
public:
    explicit HeaderStream(MStream& source)
        : source(source)
    {
    }

    int Read(void* destination, int count) override
    {
        if ((left -= count) < 0)
            ThrowMalformed("The HTTP reply header is too long.");
        return source.Read(destination, count);
    }

private:
    MStream& source;
    int left = MHTTPReply::maximalBytes;
};

} // namespace

void MHTTPReply::Read(MStream& source)
{
    HeaderStream stream(source);
    *this = {};
    MString line;
    if (!stream.ReadTextLine(line))
        ThrowMalformed("Invalid HTTP reply header.");
    const int space = line.Find(' ');
    if (space < 0)
        ThrowMalformed("Invalid HTTP reply header line.");
    status = static_cast<int>(line.Mid(space + 1, 3).ToInteger());
    reason = Trimmed(line.Mid(space + 4));

    for (;;) {
        if (!stream.ReadTextLine(line))
            ThrowMalformed("MHTTPStream reading HTTP reply header.");
        if (line.IsEmpty())
            return;
        const int colon = line.Find(':');
        if (colon < 0)
            ThrowMalformed("MHTTPStream invalid HTTP reply header line.");
        const MAttribute& header = headers.Add({ Trimmed(line.Mid(0, colon)), Trimmed(line.Mid(colon + 1)) });
        if (header.name.EqualsNoCase("Content-length"))
            contentLength = std::max<std::int64_t>(header.value.ToInteger(), 0);
    }
}

MString MHTTPReply::GetHeader(const MString& name) const
{
    for (const MAttribute& header : headers)
        if (header.name.EqualsNoCase(name))
            return header.value;
    ThrowMalformed("Requested HTTP header not found.");
}
