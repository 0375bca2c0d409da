#pragma once

#include <algorithm>
#include <array>
#include <stdexcept>
#include <string>

namespace host {

// A buffer for a plugin to fill, followed by guard bytes that it must not touch.
template <typename Type>
class Guarded {
public:
    Guarded() { guard.fill(mark); }

    Type* Address() { return &content; }

    // Returns the content; raises if the plugin has written past it.
    const Type& Checked(const char* what) const
    {
        if (std::any_of(guard.begin(), guard.end(), [](unsigned char byte) { return byte != mark; }))
            throw std::runtime_error(
                std::string("The plugin writes past the end of the host's memory for ") + what + ".");
        return content;
    }

private:
    static constexpr unsigned char mark = 0xA5;

    Type content{};
    std::array<unsigned char, 512> guard;
};

} // namespace host
