#pragma once

#include <ostream>
#include <span>
#include <string>

namespace host {

// The whole program: runs the command that the words name and returns the exit code.
int RunProgram(std::span<const std::string> words, std::ostream& out, std::ostream& error);

} // namespace host
