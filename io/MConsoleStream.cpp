#include "io/MConsoleStream.h"

#include "core/MException.h"

#include <cstdio>

void MConsoleStream::Write(const void* bytes, int count)
{
    if (count > 0 && std::fwrite(bytes, 1, count, stdout) != static_cast<std::size_t>(count))
        throw MException("Could not write to the console.", MException::InvalidData);
}

int MConsoleStream::Read(void* destination, int count)
{
    return count > 0 ? static_cast<int>(std::fread(destination, 1, count, stdin)) : 0;
}

void MConsoleStream::Flush()
{
    std::fflush(stdout);
}
