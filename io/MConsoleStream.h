#pragma once

#include "core/files/MStream.h"

// The process's standard input and output.
class MConsoleStream : public MStream {
public:
    void Write(const void* bytes, int count) override;
    int Read(void* destination, int count) override;
    void Flush() override;
};
