#include "core/MException.h"
#include "tests/gui/style/MEditedStyle.h"

// Style files come from other people. The input is sections of a definition, whose pictures are the built-in ones.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    try {
        MEditedStyle({ reinterpret_cast<const char*>(bytes), size }).UseEverything();
    } catch (const MException&) {
    }
    return 0;
}
