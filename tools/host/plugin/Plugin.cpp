/*
 * Finds a parameter from text and feeds a plugin random bytes as its state, using only the virtual
 * calls that each format implements.
 */
#include "tools/host/plugin/Plugin.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <stdexcept>

namespace host {

// Fails on "12a", on a sign and on numbers beyond 32 bits, so "-1" is looked up as a name.
static bool ReadWhole(std::string_view text, std::uint32_t& number)
{
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    return error == std::errc() && rest == end;
}

// An id after "#" is returned unchecked. A plain number is always a place in the list, so a
// parameter named "3" can't be found by that name.
std::uint32_t Plugin::FindParameter(const std::string& text)
{
    std::uint32_t number = 0;
    if (text.starts_with('#') && ReadWhole(std::string_view(text).substr(1), number))
        return number;
    const int count = CountParameters();
    if (ReadWhole(text, number)) {
        if (number < static_cast<std::uint32_t>(count))
            return GetParameter(static_cast<int>(number)).id;
        throw std::runtime_error(
            "There is no parameter " + text + ": the plugin has " + std::to_string(count) + ", counted from 0.");
    }
    for (int i = 0; i < count; ++i)
        if (const Parameter parameter = GetParameter(i); parameter.name == text)
            return parameter.id;
    throw std::runtime_error("The plugin has no parameter named \"" + text + "\".");
}

void Plugin::LoadNoise(std::mt19937& random)
{
    State noise(random() % 4096);
    // std::ref advances the caller's generator; a copy would repeat the same bytes on the next
    // call.
    std::generate(noise.begin(), noise.end(), std::ref(random));
    LoadState(noise);
}

} // namespace host
