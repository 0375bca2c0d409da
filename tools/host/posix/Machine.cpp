/*
 * Answers questions about the process from Linux's /proc, and does nothing where this system needs
 * no action.
 */
#include "tools/host/Machine.h"

#include <unistd.h>

#include <fstream>

namespace host::machine {

// Leaves out the program's own name, so `count` must be at least 1.
std::vector<std::string> Words(int count, char** words)
{
    return { words + 1, words + count };
}

std::filesystem::path ProgramFolder()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

// The file counts in pages, hence the multiplication; if it can't be read, the result is 0.
std::size_t MemoryInUse()
{
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * static_cast<std::size_t>(sysconf(_SC_PAGESIZE));
}

Use CountUse()
{
    return { .memory = MemoryInUse() };
}

void MakeThreadUrgent() { }

void ServeWindows() { }

// Nothing to install: the system and the sanitizers report crashes already.
void ReportCrashes() { }

} // namespace host::machine
