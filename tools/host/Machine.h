#pragma once

#include <cstddef>
#include <filesystem>
#include <string>
#include <vector>

// Functions of the operating system that the standard library lacks.
namespace host::machine {

// The command line's arguments after the program's name, in UTF-8 whatever the system passes.
std::vector<std::string> Words(int count, char** words);

std::filesystem::path ProgramFolder();

// The memory that the process holds for itself, in bytes.
std::size_t MemoryInUse();

// The system resources that the process holds. Outside Windows only the memory is counted.
struct Use {
    std::size_t memory = 0;
    int windows = 0, userObjects = 0, gdiObjects = 0, handles = 0, threads = 0; // windows: of the calling thread
};
Use CountUse();

// Gives the calling thread the priority of an audio thread, where the system lets it.
void MakeThreadUrgent();

// Pumps the calling thread's messages, for the plugins' windows and timers; returns at once when none is waiting.
void ServeWindows();

// Says on the error output where a crash happened and ends the program, in place of a debugger or a dialog.
void ReportCrashes();

} // namespace host::machine
