#include "platform/os/MSystemShell.h"

#include "platform/os/posix/PosixPath.h"

#include <algorithm>
#include <climits>
#include <cstdlib>
#include <dlfcn.h>
#include <filesystem>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

namespace {

int WaitForProcess(pid_t process)
{
    int status = 0;
    waitpid(process, &status, 0);
    return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

} // namespace

std::error_code MSystemShell::Open(
    std::u16string_view target, std::span<const std::u16string> arguments, std::u16string_view folder, int* exitCode)
{
    // A program runs by itself; the desktop knows what opens the rest.
    const std::string file = ToPosixPath(target);
    const bool program = std::filesystem::is_regular_file(file) && access(file.c_str(), X_OK) == 0;
    if (file.find(':') == file.npos && !std::filesystem::exists(file))
        return std::make_error_code(std::errc::no_such_file_or_directory);
    std::vector<std::string> words = { file };
    if (program)
        std::transform(arguments.begin(), arguments.end(), std::back_inserter(words), ToPosixPath);
    else
        words.insert(words.begin(), "xdg-open");
    std::vector<char*> pointers;
    for (std::string& word : words)
        pointers.push_back(word.data());
    pointers.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (!folder.empty())
        posix_spawn_file_actions_addchdir_np(&actions, ToPosixPath(folder).c_str());
    pid_t process = 0;
    const int failure = posix_spawnp(&process, pointers[0], &actions, nullptr, pointers.data(), environ);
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
