#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// Parsers for what people write on a command line. Each raises a sentence that says what is wrong.
namespace host {

// Parses a text that is nothing but a number. `owner` names the option at the start of the error message.
double ReadNumber(const std::string& text, const std::string& owner);

// Parses a time in samples, or in seconds with the suffix "s".
long long ReadTime(const std::string& text, double rate);

// A parameter's value, from 0 to 1.
double ReadValue(const std::string& text);

// "90 3C 64": up to three bytes as hexadecimal numbers.
std::array<std::uint8_t, 3> ReadMidiBytes(const std::string& text);

std::vector<std::string> Split(const std::string& text, char separator);

// Splits at the last separator, since names may contain it too. Raises when there is none.
std::pair<std::string, std::string> SplitLast(const std::string& text, char separator);

} // namespace host
