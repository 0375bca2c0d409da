#pragma once

#include "core/text/MString.h"

// The type of every error that the system raises, with the English sentence that the user may read.
// It is thrown by value where the error is found and caught only at the edges (see MGuard.h).
class MException {
public:
    enum Code {
        General = 0,
        NotImplemented = 1,
        InvalidArgument = 2,
        InvalidData = 256, // a stream or file ended or is malformed
        CannotOpen = 257,
        NotOpened = 258,
        NetworkFailure = 512,
        MalformedReply = 513,
        DrawingFailure = 768,
    };

    explicit MException(MString message, int code = General, MString context = {})
        : context(std::move(context))
        , message(std::move(message))
        , code(code)
    {
    }
    virtual ~MException() = default;

    const MString& GetContext() const { return context; }
    const MString& GetMessage() const { return message; }
    int GetCode() const { return code; }

private:
    MString context;
    MString message;
    int code;
};
