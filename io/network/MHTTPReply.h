#pragma once

#include "core/MList.h"
#include "io/xml/MAttribute.h"

#include <cstdint>

class MStream;

// The status line and the headers of an HTTP response.
class MHTTPReply {
public:
    static constexpr int maximalBytes = 64 << 10;

    // Reads up to the first byte of the body.
    void Read(MStream& source);

    int GetStatus() const { return status; } // -1 without a reply
    bool IsSuccess() const { return status / 100 == 2; }
    const MString& GetReason() const { return reason; }
    MString GetHeader(const MString& name) const; // raises when there is no such header
    // -1 when the server sent no length: the body then ends with the connection.
    std::int64_t GetContentLength() const { return contentLength; }

private:
    int status = -1;
    MString reason;
    MList<MAttribute> headers;
    std::int64_t contentLength = -1;
};
