#include "platform/os/MSystemShell.h"

#include "platform/os/posix/PosixPath.h"

#include <climits>
#include <cstdlib>
#include <dlfcn.h>
#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

int WaitForProcess(pid_t process)
{
    int status = 0;
    waitpid(process, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

} // namespace

std::error_code MSystemShell::Open(
    std::u16string_view target, std::u16string_view parameters, std::u16string_view folder, int* exitCode)
{
    // A program runs by itself, the shell only takes its command line apart; the desktop knows what opens the rest.
    const std::string file = ToPosixPath(target);
    const std::string command = "exec \"$0\" " + ToPosixPath(parameters);
    const bool program = std::filesystem::is_regular_file(file) && access(file.c_str(), X_OK) == 0;
    if (file.find(':') == file.npos && !std::filesystem::exists(file))
        return std::make_error_code(std::errc::no_such_file_or_directory);
    const char* runProgram[] = { "/bin/sh", "-c", command.c_str(), file.c_str(), nullptr };
    const char* openDocument[] = { "xdg-open", file.c_str(), nullptr };
    const char** arguments = program ? runProgram : openDocument;

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (!folder.empty())
        posix_spawn_file_actions_addchdir_np(&actions, ToPosixPath(folder).c_str());
    pid_t process = 0;
    const int failure = posix_spawnp(&process, arguments[0], &actions, nullptr, const_cast<char**>(arguments), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failure != 0)
        return { failure, std::system_category() };

    if (exitCode != nullptr)
        *exitCode = WaitForProcess(process);
    else
        std::thread(WaitForProcess, process).detach(); // an ended process stays until someone has asked for its result
    return {};
}

std::u16string MSystemShell::GetLibraryPath()
{
    Dl_info info;
    char path[PATH_MAX];
    if (dladdr(reinterpret_cast<void*>(&WaitForProcess), &info) == 0 || realpath(info.dli_fname, path) == nullptr)
        return {};
    return FromPosixPath(path);
}

std::u16string MSystemShell::GetProgramPath()
{
    char path[PATH_MAX];
    return realpath("/proc/self/exe", path) != nullptr ? FromPosixPath(path) : std::u16string();
}
