#include "tools/host/Words.h"

#include <charconv>
#include <cmath>
#include <sstream>
#include <stdexcept>

namespace host {

double ReadNumber(const std::string& text, const std::string& owner)
{
    double number = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || rest != end || !std::isfinite(number))
        throw std::runtime_error(owner + " needs a number, and \"" + text + "\" is none.");
    return number;
}

long long ReadTime(const std::string& text, double rate)
{
    const bool seconds = text.ends_with('s');
    const double number = ReadNumber(text.substr(0, text.size() - seconds), "A time");
    const double samples = seconds ? number * rate : number;
    if (samples < 0 || samples > 1e12)
        throw std::runtime_error("The time " + text + " is outside every sound.");
    return std::llround(samples);
}

double ReadValue(const std::string& text)
{
    const double value = ReadNumber(text, "A parameter");
    if (value < 0 || value > 1)
        throw std::runtime_error("A parameter takes 0 to 1, not " + text + ".");
    return static_cast<float>(value); // as VST 2 passes it on, so that both formats get the same
}

std::array<std::uint8_t, 3> ReadMidiBytes(const std::string& text)
{
    std::array<std::uint8_t, 3> bytes{};
    const std::vector<std::string> words = Split(text, ' ');
    for (std::size_t i = 0; i < words.size(); ++i) {
        const char* end = words[i].data() + words[i].size();
        unsigned byte = 0;
        const auto [rest, error] = std::from_chars(words[i].data(), end, byte, 16);
        if (i >= bytes.size() || error != std::errc() || rest != end || byte > (i ? 0x7F : 0xFF))
            throw std::runtime_error("\"" + text + "\" is no MIDI message such as 90 3C 64.");
        bytes[i] = static_cast<std::uint8_t>(byte);
    }
    return bytes;
}

std::vector<std::string> Split(const std::string& text, char separator)
{
    std::vector<std::string> pieces;
    std::istringstream stream(text);
    for (std::string piece; std::getline(stream, piece, separator);)
        pieces.push_back(piece);
    return pieces;
}

std::pair<std::string, std::string> SplitLast(const std::string& text, char separator)
{
    const std::size_t at = text.rfind(separator);
    if (at == std::string::npos)
        throw std::runtime_error("\"" + text + "\" lacks a \"" + separator + "\"; --help shows how it is written.");
    return { text.substr(0, at), text.substr(at + 1) };
}

} // namespace host
