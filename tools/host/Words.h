#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// What people write on a command line, read or refused with a sentence that says what is wrong.
namespace host {

// The number that the whole text is; the owner begins the sentence.
double ReadNumber(const std::string& text, const std::string& owner);

// A time in samples, or in seconds with an "s" behind it.
long long ReadTime(const std::string& text, double rate);

// A parameter's value, from 0 to 1.
double ReadValue(const std::string& text);

// "90 3C 64": up to three bytes as hexadecimal numbers.
std::array<std::uint8_t, 3> ReadMidiBytes(const std::string& text);

std::vector<std::string> Split(const std::string& text, char separator);

// The text before and after the last separator, which must be there: names may contain it too.
std::pair<std::string, std::string> SplitLast(const std::string& text, char separator);

} // namespace host
