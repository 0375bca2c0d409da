/*
 * Takes the first word as the name of a command and passes the remaining words, together with that
 * command's options, to its run function. Failure comes back as an exception, which becomes a
 * message on the error stream and exit code 1.
 */
#include "tools/host/commands/Program.h"

#include "tools/host/commands/Command.h"

#include <algorithm>
#include <iomanip>
#include <stdexcept>

namespace host {

// RunProgram searches this list and the general help prints it in this order, so a command has to
// be entered here to be reachable.
constexpr const Command* commands[]{ &infoCommand, &runCommand, &stateCommand, &stressCommand, &editorCommand,
    &endureCommand };

static bool IsHelp(const std::string& word)
{
    return word == "--help" || word == "-h" || word == "help";
}

static void ShowHelp(std::ostream& out)
{
    out << "Loads an audio plugin the way an audio host does, as VST 2.4 and as VST 3.\n\n"
           "  host COMMAND [LIBRARY] [OPTIONS]\n\n";
    for (const Command* command : commands)
        out << "  " << std::left << std::setw(8) << command->name << command->purpose << "\n";
    out << "\nWithout a library it takes the project's own. \"host COMMAND --help\" lists the options.\n";
}

static void ShowHelp(const Command& command, std::ostream& out)
{
    out << "host " << command.name << " [LIBRARY] [OPTIONS]: " << command.purpose << "\n\n";
    for (const Arguments::Option& option : command.options) {
        // A null value marks an option that takes none. It must not reach std::string, hence the
        // two tests.
        const std::string name
            = option.name + std::string(option.value ? " " : "") + (option.value ? option.value : "");
        out << "  " << std::left << std::setw(40) << name << option.help << "\n";
    }
}

int RunProgram(std::span<const std::string> words, std::ostream& out, std::ostream& error)
{
    try {
        if (words.empty() || IsHelp(words.front())) {
            ShowHelp(out);
            // The bool becomes the exit code: 1 when no command was given, 0 when help was asked
            // for.
            return words.empty();
        }
        const auto command = std::find_if(
            std::begin(commands), std::end(commands), [&](const Command* c) { return c->name == words.front(); });
        if (command == std::end(commands))
            throw std::runtime_error("There is no command " + words.front() + "; --help lists them.");
        const auto rest = words.subspan(1);
        // This comes before Arguments reads the words, so help appears even when other options are
        // wrong.
        if (std::any_of(rest.begin(), rest.end(), IsHelp))
            ShowHelp(**command, out);
        else
            (*command)->run(Arguments((*command)->options, rest), out);
        return 0;
    } catch (const std::exception& failure) {
        // What the command printed before it failed should appear ahead of the message.
        out.flush();
        error << failure.what() << "\n";
        return 1;
    }
}

} // namespace host
