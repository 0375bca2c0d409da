#pragma once

#include "tools/host/commands/Arguments.h"

#include <ostream>

namespace host {

// One of the host's commands. It fails by raising the sentence that the user will read.
struct Command {
    const char* name;
    const char* purpose;
    std::span<const Arguments::Option> options;
    void (*run)(const Arguments& arguments, std::ostream& out);
};

extern const Command editorCommand;
extern const Command endureCommand;
extern const Command infoCommand;
extern const Command runCommand;
extern const Command stateCommand;
extern const Command stressCommand;

} // namespace host
