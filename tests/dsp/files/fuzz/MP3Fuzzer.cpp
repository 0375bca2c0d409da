#include "tests/dsp/files/fuzz/TryReader.h"

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    return TryReader(LoadMP3, data, size);
}
