#pragma once

#include "tools/host/sound/Sound.h"

#include <string>

namespace host {

// A generated signal by its description: a name and, behind colons, numbers, as in "sine:440:0.5" or "dc:0.01". The
// same description always gives the same samples.
class Signal {
public:
    static constexpr const char* help = "sweep[:LEVEL], sine[:HERTZ[:LEVEL]], noise[:LEVEL], impulse[:LEVEL], "
                                        "dc[:LEVEL] or silence; level 1 is full scale";

    // Whether the text begins with the name of a signal; otherwise it is taken for a file.
    static bool IsOne(const std::string& text);

    static Sound Generate(const std::string& text, int rate, std::size_t frames);
};

} // namespace host
