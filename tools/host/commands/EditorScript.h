#pragma once

#include "tools/host/Stopwatch.h"
#include "tools/host/commands/EditorWindow.h"
#include "tools/host/commands/Playback.h"

#include <deque>

namespace host {

// A user's actions in an editor, from texts like "click 120,80". Points count from the editor's top left corner.
class EditorScript {
public:
    static constexpr const char* help
        = "move X,Y | click X,Y | double-click X,Y | drag X,Y,X,Y | press X,Y | nudge X,Y,TIMES (relative moves in a "
          "burst) | release | wheel NOTCHES (also fractions) | each of these after ctrl+, shift+, alt+, right- or "
          "middle- | type TEXT | key [ctrl+][shift+][alt+]NAME | midi B0 07 40 | set PARAMETER=VALUE | "
          "resize WIDTH,HEIGHT | wait SECONDS | close | open | load FILE (a state) | picture FILE";

    // Without playback, parameters are set as while the song stands still.
    EditorScript(Plugin& plugin, EditorWindow& window, Playback* playback);

    // Appends an action; raises when the text names none.
    void Add(const std::string& action);
    void Add(std::function<void()> step) { steps.push_back(std::move(step)); }
    // Appends a step that waits until the user closes the window.
    void AddStay();
    // Runs the steps, each when the editor has dealt with the one before. The editor is always closed afterwards.
    void Run();

private:
    bool Tick();
    void AddMouseWithKeys(const std::string& combination, const std::string& rest);
    void AddMouse(const std::string& verb, desktop::Button button, const std::string& rest);
    void AddMidi(const std::string& bytes);
    void AddKey(const std::string& combination);
    void AddSet(const std::string& setting);
    void AddWait(double seconds);

    Plugin& plugin;
    EditorWindow& window;
    Playback* playback;
    std::deque<std::function<void()>> steps;
    Stopwatch clock;
    double pauseUntil = 0;
};

} // namespace host
