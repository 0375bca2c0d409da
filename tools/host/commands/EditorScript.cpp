#include "tools/host/commands/EditorScript.h"

#include "tools/host/Words.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace host {

using desktop::Button;
using desktop::Move;

// As long as a hand takes: editors ignore the clicks that come right after a window has closed, take two that follow
// each other for a double click, and show automation a little later.
constexpr double moment = 0.25;
constexpr double betweenClicks = 0.6;

static std::vector<int> ReadNumbers(const std::string& text, std::size_t count)
{
    std::vector<int> numbers;
    for (const std::string& word : Split(text, ','))
        numbers.push_back(static_cast<int>(std::clamp(ReadNumber(word, "An action"), -1e5, 1e5)));
    if (numbers.size() != count)
        throw std::runtime_error("An action needs " + std::to_string(count) + " numbers in place of " + text + ".");
    return numbers;
}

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
    const std::string rest = action.substr(std::min(action.size(), verb.size() + 1));
    if (verb == "move" || verb == "click" || verb == "double-click" || verb == "right-click") {
        AddMouse(verb, rest);
    } else if (verb == "drag") {
        const std::vector<int> ends = ReadNumbers(rest, 4);
        AddDrag({ ends[0], ends[1] }, { ends[2], ends[3] });
    } else if (verb == "wheel") {
        Add([notches = ReadNumbers(rest, 1)[0]] { desktop::TurnWheel(notches); });
    } else if (verb == "type") {
        Add([text = std::filesystem::u8path(rest).u16string()] { desktop::Type(text); });
    } else if (verb == "key") {
        AddKey(rest);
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
    } else if (verb == "picture") {
        AddWait(moment);
        Add([this, rest] { window.TakePicture().SaveAsPng(std::filesystem::u8path(rest)); });
    } else {
        throw std::runtime_error("There is no action " + verb + "; --help lists them.");
    }
}

void EditorScript::AddMouse(const std::string& verb, const std::string& rest)
{
    const std::vector<int> numbers = ReadNumbers(rest, 2);
    const Point point = EditorWindow::ToScreen({ numbers[0], numbers[1] });
    Add([=] { desktop::MoveMouse(point); });
    const int clicks = verb == "move" ? 0 : verb == "double-click" ? 2 : 1;
    for (int click = 0; click < clicks; ++click)
        Add([=] { desktop::Click(point, verb == "right-click" ? Button::right : Button::left); });
    if (clicks > 0)
        AddWait(betweenClicks);
}

void EditorScript::AddDrag(Point from, Point to)
{
    Add([=] { desktop::MoveMouse(EditorWindow::ToScreen(from)); });
    Add([] { desktop::MoveButton(Button::left, Move::down); });
    Add([=] { desktop::MoveMouse(EditorWindow::ToScreen(to)); });
    Add([] { desktop::MoveButton(Button::left, Move::up); });
    AddWait(betweenClicks);
}

// A step for each move, since programs ask which modifiers are down when they get to a key.
void EditorScript::AddKey(const std::string& combination)
{
    const std::vector<std::string> names = Split(combination, '+');
    for (const std::string& name : names)
        Add([code = ReadKey(name)] { desktop::MoveKey(code, Move::down); });
    for (auto name = names.rbegin(); name != names.rend(); ++name)
        Add([code = ReadKey(*name)] { desktop::MoveKey(code, Move::up); });
    AddWait(moment);
}

void EditorScript::AddSet(const std::string& setting)
{
    const auto [name, value] = SplitLast(setting, '=');
    Add([this, change = ParameterChange{ 0, plugin.FindParameter(name), ReadValue(value) }] {
        if (playback)
            playback->Send(change);
        else
            plugin.Flush({ &change, 1 });
    });
}

void EditorScript::AddWait(double seconds)
{
    Add([=, this] { pauseUntil = clock.Seconds() + seconds; });
}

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
    const std::function<void()> step = std::move(steps.front());
    steps.pop_front();
    step();
    return true;
}

void EditorScript::Run()
{
    // From inside, or a dialog that is open would never end.
    desktop::Serve([this] {
        try {
            return Tick();
        } catch (...) {
            window.Close();
            throw;
        }
    });
}

} // namespace host
