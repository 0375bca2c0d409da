#pragma once

#include "core/MList.h"
#include "io/xml/MAttribute.h"

#include <cstdint>

class MStream;

// What a server says before the body of its reply.
class MHTTPReply {
public:
    static constexpr int mostBytes = 64 << 10;

    // Reads up to the first byte of the body.
    void Read(MStream& source);

    int GetStatus() const { return status; } // -1 without a reply
    bool IsSuccess() const { return status / 100 == 2; }
    const MString& GetReason() const { return reason; }
    MString GetHeader(const MString& name) const; // raises without it
    // -1 when the server doesn't tell: the body ends with the connection then.
    std::int64_t GetContentLength() const { return contentLength; }

private:
    int status = -1;
    MString reason;
    MList<MAttribute> headers;
    std::int64_t contentLength = -1;
};
