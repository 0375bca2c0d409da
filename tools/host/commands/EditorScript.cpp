/*
 * Turns action texts into a queue of small steps and works through them from the message loop.
 * Texts are parsed while they are added, so a misspelled action raises before any step has run,
 * and the steps hold finished points, key codes and messages. Run gives Tick to desktop::Serve;
 * each Tick lets an open editor idle, then runs one step unless a pause is on. Pauses are steps
 * too, which set pauseUntil. The steps keep a pointer to the script, so it must stay in place
 * until Run returns.
 */
#include "tools/host/commands/EditorScript.h"

#include "tools/host/Words.h"
#include "tools/host/commands/StateFile.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace host {

using desktop::Button;
using desktop::Move;

// Pauses in seconds, as long as a hand takes. Editors ignore clicks right after a window has closed and keys right
// after a question has opened, take two quick clicks for a double click, and show automation a little later.
constexpr double moment = 0.25;
constexpr double betweenKeys = 0.5;
// Longer than the 500 ms that Windows by default allows for a double click, so two "click" actions
// stay two clicks.
constexpr double betweenClicks = 0.6;

static std::vector<int> ReadNumbers(const std::string& text, std::size_t count)
{
    std::vector<int> numbers;
    // Clamping keeps the cast to int defined: 1e12 becomes 100000. Fractions are cut off, so 12.7
    // becomes 12.
    for (const std::string& word : Split(text, ','))
        numbers.push_back(static_cast<int>(std::clamp(ReadNumber(word, "An action"), -1e5, 1e5)));
    if (numbers.size() != count)
        throw std::runtime_error("An action needs " + std::to_string(count) + " numbers in place of " + text + ".");
    return numbers;
}

// Gives the Windows virtual-key code, which for letters and digits is the upper-case ASCII code:
// "a" gives 65. Longer names must be in lower case, as in the table.
static int ReadKey(const std::string& name)
{
    static const std::map<std::string, int> codes{ { "backspace", 8 }, { "tab", 9 }, { "enter", 13 }, { "shift", 16 },
        { "ctrl", 17 }, { "alt", 18 }, { "escape", 27 }, { "space", 32 }, { "pageup", 33 }, { "pagedown", 34 },
        { "end", 35 }, { "home", 36 }, { "left", 37 }, { "up", 38 }, { "right", 39 }, { "down", 40 }, { "insert", 45 },
        { "delete", 46 }, { "f1", 112 }, { "f2", 113 } };
    if (name.size() == 1 && std::isalnum(static_cast<unsigned char>(name[0])))
        return std::toupper(name[0]);
    if (!codes.contains(name))
        throw std::runtime_error("There is no key " + name + ".");
    return codes.at(name);
}

EditorScript::EditorScript(Plugin& plugin, EditorWindow& window, Playback* playback)
    : plugin(plugin)
    , window(window)
    , playback(playback)
{
}

void EditorScript::Add(const std::string& action)
{
    const std::string verb = action.substr(0, action.find(' '));
    // An action without a space, such as "close", has no rest. Its verb length plus one would lie
    // past the end, where substr raises, so the start is held at the end and the rest is empty.
    const std::string rest = action.substr(std::min(action.size(), verb.size() + 1));
    if (verb == "type") {
        Add([text = std::filesystem::u8path(rest).u16string()] { desktop::Type(text); });
    } else if (verb == "key") {
        AddKey(rest);
    } else if (verb == "midi") {
        AddMidi(rest);
    } else if (verb == "resize") {
        Add([this, size = ReadNumbers(rest, 2)] { window.Resize({ size[0], size[1] }); });
    } else if (verb == "set") {
        AddSet(rest);
    } else if (verb == "wait") {
        AddWait(ReadNumber(rest, "An action"));
    } else if (verb == "close") {
        Add([this] { window.Close(); });
    } else if (verb == "open") {
        Add([this] { window.Open(); });
        AddWait(moment);
    } else if (verb == "load") {
        // The file is read while the script is put together; a later change to it goes unnoticed.
        Add([this, state = ReadStateFile(rest)] { plugin.LoadState(state); });
        AddWait(moment);
    } else if (verb == "picture") {
        // Gives the editor time to draw what the action before has changed.
        AddWait(moment);
        Add([this, rest] { window.TakePicture().SaveAsPng(std::filesystem::u8path(rest)); });
    } else {
        // Any other verb is taken for a mouse action, and AddMouse raises if it isn't one.
        AddMouseWithKeys(verb, rest);
    }
}

// Adds a mouse action with its modifiers, such as "ctrl+shift+right-drag".
void EditorScript::AddMouseWithKeys(const std::string& combination, const std::string& rest)
{
    // "ctrl+shift+right-drag" leaves ctrl and shift in keys and "right-drag" in verb, which
    // becomes the right button and "drag".
    std::vector<std::string> keys = Split(combination, '+');
    std::string verb;
    if (!keys.empty()) {
        verb = keys.back();
        keys.pop_back();
    }
    const Button button = verb.starts_with("right-") ? Button::right
        : verb.starts_with("middle-")                ? Button::middle
                                                     : Button::left;
    for (const std::string& key : keys)
        Add([code = ReadKey(key)] { desktop::MoveKey(code, Move::down); });
    // Cuts only after a button's prefix, since "double-click" has a hyphen of its own;
    // "right-double-click" loses just "right-".
    AddMouse(button == Button::left ? verb : verb.substr(verb.find('-') + 1), button, rest);
    for (const std::string& key : keys)
        Add([code = ReadKey(key)] { desktop::MoveKey(code, Move::up); });
}

// The lambdas here run at once and queue steps; what the steps need is copied into them, as they
// run after this method has returned.
void EditorScript::AddMouse(const std::string& verb, Button button, const std::string& rest)
{
    // Takes the pair that begins at first out of count numbers: for "drag 10,20,30,40" the calls
    // with 0 and 2 go to 10,20 and 30,40.
    const auto moveTo = [&](std::size_t first, std::size_t count) {
        const std::vector<int> numbers = ReadNumbers(rest, count);
        Add([point = EditorWindow::ToScreen({ numbers[first], numbers[first + 1] })] { desktop::MoveMouse(point); });
    };
    const auto press = [&] { Add([=] { desktop::MoveButton(button, Move::down); }); };
    const auto release = [&] {
        Add([=] { desktop::MoveButton(button, Move::up); });
        AddWait(betweenClicks);
    };

    if (verb == "move") {
        moveTo(0, 2);
    } else if (verb == "press") {
        moveTo(0, 2);
        press();
    } else if (verb == "release") {
        release();
    } else if (verb == "click" || verb == "double-click") {
        moveTo(0, 2);
        // Both clicks are queued without a wait between them, so that they count as a double
        // click.
        for (int click = verb == "click" ? 1 : 2; click > 0; --click)
            Add([=] {
                desktop::MoveButton(button, Move::down);
                desktop::MoveButton(button, Move::up);
            });
        AddWait(betweenClicks);
    } else if (verb == "drag") {
        moveTo(0, 4);
        press();
        moveTo(2, 4);
        release();
    } else if (verb == "nudge") {
        // All moves are made in one step, without a return to the message loop in between.
        // "3,0,50" moves fifty times by 3; a count of zero or less moves nothing.
        Add([numbers = ReadNumbers(rest, 3)] {
            for (int time = 0; time < numbers[2]; ++time)
                desktop::MoveMouseBy({ numbers[0], numbers[1] });
        });
    } else if (verb == "wheel") {
        Add([notches = std::clamp(ReadNumber(rest, "An action"), -250.0, 250.0)] { desktop::TurnWheel(notches); });
    } else {
        throw std::runtime_error("There is no action " + verb + "; --help lists them.");
    }
}

void EditorScript::AddMidi(const std::string& bytes)
{
    if (!playback)
        throw std::runtime_error("MIDI comes with the sound, and none is running.");
    Add([this, message = MidiMessage{ 0, ReadMidiBytes(bytes) }] { playback->Send(message); });
    AddWait(moment);
}

void EditorScript::AddStay()
{
    // Queues itself again on each turn while the window is open and no close is wanted, so it
    // polls without blocking the loop.
    Add([this] {
        if (window.IsOpen() && !window.GetWindow().isCloseWanted)
            AddStay();
    });
}

// A step for each move, since programs ask which modifiers are down when they get to a key.
void EditorScript::AddKey(const std::string& combination)
{
    // "ctrl+s" becomes ctrl down, s down, s up, ctrl up: the keys are released in reverse, as a
    // hand does it.
    const std::vector<std::string> names = Split(combination, '+');
    for (const std::string& name : names)
        Add([code = ReadKey(name)] { desktop::MoveKey(code, Move::down); });
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        Add([code = ReadKey(*name)] { desktop::MoveKey(code, Move::up); });
    AddWait(betweenKeys);
}

void EditorScript::AddSet(const std::string& setting)
{
    const auto [name, value] = SplitLast(setting, '=');
    // With sound, the change travels with the next block; without it, Flush hands it over at once.
    Add([this, change = ParameterChange{ 0, plugin.FindParameter(name), ReadValue(value) }] {
        if (playback)
            playback->Send(change);
        else
            plugin.Flush({ &change, 1 });
    });
}

void EditorScript::AddWait(double seconds)
{
    // The pause counts from the moment when the step runs, not from when it was added.
    Add([=, this] { pauseUntil = clock.Seconds() + seconds; });
}

// Returns whether there is more to do. The pause is checked before the empty queue, so a wait at
// the very end is kept as well.
bool EditorScript::Tick()
{
    if (window.IsOpen())
        window.Idle();
    if (clock.Seconds() < pauseUntil)
        return true;
    if (steps.empty()) {
        window.Close();
        return false;
    }
    // The step leaves the queue before it runs, so a Tick that comes while it is still running
    // goes on to the next one instead of repeating it.
    const std::function<void()> step = std::move(steps.front());
    steps.pop_front();
    step();
    return true;
}

void EditorScript::Run()
{
    // From inside, or a dialog that is open would never end.
    const auto tick = [this] {
        // A step that raises must not leave the editor open, so it is closed before the exception
        // goes on.
        try {
            return Tick();
        } catch (...) {
            window.Close();
            throw;
        }
    };
    desktop::Serve(tick, [this](int code) { return window.TakeKey(code); });
}

} // namespace host
