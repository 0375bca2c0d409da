#pragma once

#include <span>
#include <string>
#include <string_view>
#include <system_error>

// The desktop shell: opens files and addresses, and knows the paths of this library and its host.
class MSystemShell {
public:
    // Opens a program, a document or an address with the program that the system has for it. A program gets the
    // arguments as they are; an empty folder means the current one. With an exit code to fill, waits for the program's
    // end.
    static std::error_code Open(std::u16string_view target, std::span<const std::u16string> arguments = {},
        std::u16string_view folder = {}, int* exitCode = nullptr);

    // The file that holds this very code: the plugin library when it is loaded as one.
    static std::u16string GetLibraryPath();
    // The path of the running executable, which is the audio host.
    static std::u16string GetProgramPath();
};
