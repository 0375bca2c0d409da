#pragma once

#include <cstddef>
#include <filesystem>
#include <string>
#include <vector>

// What the host asks of the operating system beyond the standard library.
namespace host::machine {

// The words after the program's name, in UTF-8 whatever the system passes.
std::vector<std::string> Words(int count, char** words);

std::filesystem::path ProgramFolder();

// The memory that the process holds for itself, in bytes.
std::size_t MemoryInUse();

// Lets windows and timers of the plugins live on the calling thread; returns at once when nothing waits.
void ServeWindows();

// Says on the error output where a crash happened and ends the program, in place of a debugger or a dialog.
void ReportCrashes();

} // namespace host::machine
