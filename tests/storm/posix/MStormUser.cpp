/*
 * Imitates a user who tries out whatever is on the screen, with a preference for what was used
 * least. Act picks a window, then a spot in it, and queues mouse or key events, whose effects show
 * only after the desktop has handled them. The controls go by keys made from their path: turns
 * counts the uses of each, openers remembers which one was used before a window appeared, and
 * dueAgain lists those to use again because their window had something new.
 */
#include "tests/storm/posix/MStormUser.h"

#include "core/files/MFile.h"
#include "core/text/UTF8.h"
#include "gui/controls/MButton.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/edits/MEditTextDialog.h"
#include "gui/edits/MKeyboardWindow.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MMenu.h"
#include "gui/window/MSystemWindow.h"

#include <iomanip>

namespace {

// Without digits, so that the five bands and the four multiparameters share their turns.
std::string NameWithoutDigits(const MControl& control)
{
    std::string name = std::string(typeid(control).name()) + " " + ToUTF8(control.GetName());
    // "Band 1" and "Band 5" both become "Band ", and so count as one kind.
    std::erase_if(name, [](char each) { return each >= '0' && each <= '9'; });
    return name;
}

bool HasCancelButton(const MControl& control)
{
    const auto* button = dynamic_cast<const MButton*>(&control);
    return (button != nullptr && (button->GetName() == "cancel" || button->GetContent().GetText() == "Cancel"))
        || std::ranges::any_of(control.GetSubcontrols(), [](const MControl* child) { return HasCancelButton(*child); });
}

} // namespace

MStormUser::MStormUser(MMemoryDesktop& desktop, MString scratchFolder, unsigned seed)
    : desktop(desktop)
    , system(desktop.GetSystem())
    , scratchFolder(std::move(scratchFolder))
    , dice(seed)
{
}

void MStormUser::Act()
{
    // This comes before a window is picked, so that no gesture goes to a dialog that shows another
    // folder.
    ConfineFileDialogs();
    MControl* window = PickWindow();
    if (window == nullptr)
        return LetGo();
    ++kinds[NameWithoutDigits(*window)].gestures;

    // With a button held, a third of the turns release it, half go on dragging, and the remaining
    // sixth fall through to other input.
    if (held && dice.OneIn(3))
        return LetGo();
    if (held && !dice.OneIn(4))
        return system.QueueMoveBy({ dice.Within(60), dice.Within(60) });
    // The same spot again finds what the last gesture has put there: a band's disc, a curve's point.
    isAtNewControl = false;
    const bool isSpotInWindow = window->GetTopLevel().GetRectangle().Contains(spot);
    // Mostly a new spot is chosen. The old one is kept one time in five if it lies in this window,
    // otherwise one time in thirty. It never changes during a drag.
    if (!held && !dice.OneIn(isSpotInWindow ? 5 : 30))
        PickSpot(*window);
    // The first use of a control is a plain mouse gesture, so that it does what the control is
    // there for.
    const bool isPlain = isAtNewControl || !dice.OneIn(3);
    if (!isPlain)
        system.QueueModifiers({ .control = dice.OneIn(2), .alt = dice.OneIn(3), .shift = dice.OneIn(2) });
    !isAtNewControl&& dice.OneIn(5) ? UseKeys() : UseMouse();
    // During a drag the modifiers stay down until LetGo clears them.
    if (!held)
        system.QueueModifiers({});
}

void MStormUser::LetGo()
{
    if (held)
        system.QueueButton(MSystemEvent::Up(*std::exchange(held, std::nullopt)));
    system.QueueModifiers({});
}

// A question that is open over one may be about the folder outside, and so is cancelled.
void MStormUser::ConfineFileDialogs()
{
    const std::vector<MControl*>& windows = desktop.GetWindows().GetWindows();
    // Closing a dialog can change the list of windows, so the loop runs over a copy made of
    // references. One that yields null is skipped by the check below.
    for (const MControlRef& window : std::vector<MControlRef>(windows.begin(), windows.end())) {
        auto* dialog = dynamic_cast<MFileDialog*>(window.Get());
        // Position 0 means that the path starts with the scratch folder.
        if (dialog == nullptr || dialog->GetSelectedPath().FindNoCase(scratchFolder) == 0)
            continue;
        dialog->GetTopLevel().CloseOwnedWindows();
        MFile::CreateDirectory(scratchFolder);
        // A dialog that can't be brought to the folder is cancelled.
        if (!dialog->GetSelector().GoToFolder(scratchFolder) || dialog->GetSelectedPath() != scratchFolder)
            dialog->Close(MModalValue::Cancel);
    }
}

MControl* MStormUser::PickWindow()
{
    std::vector<MControl*> shown;
    for (MControl* window : desktop.GetWindows().GetWindows()) {
        const MTopLevel& top = window->GetTopLevel();
        if (!top.IsVisible())
            continue;
        shown.push_back(window);
        // A higher id than any before marks a new window, and the control used last is taken for
        // the one that opened it.
        if (const MControlRef::Id id = MControlRef(window).GetId(); id > newestWindow) {
            newestWindow = id;
            openers[id] = last;
            Kind& kind = kinds[NameWithoutDigits(*window)];
            ++kind.openings;
            kind.closesByClickElsewhere |= top.options.closeOnDeactivate;
            kind.hasCancel |= HasCancelButton(*window);
        }
    }
    if (shown.empty())
        return nullptr;
    MControl* front = system.GetForegroundControl();
    // Small windows come up often, and would take most of the time.
    if ((dynamic_cast<MEditTextDialog*>(front) || dynamic_cast<MKeyboardWindow*>(front)) && dice.OneIn(4))
        system.QueueCloseRequest(front);
    // The foreground window is used 29 times out of 30, or any visible one if there is none.
    MControl* picked = front != nullptr && !dice.OneIn(30) ? front : dice.Pick(shown);
    if (picked->GetTopLevel().GetSystemWindow()->IsMinimized())
        picked->GetTopLevel().GetSystemWindow()->Show();
    return picked;
}

// Lists what can be used in a control and its children. Each child extends the key of its parent,
// so equal controls in different places are told apart, and a hidden control hides its children
// too.
void MStormUser::Collect(MControl& control, const std::string& path, std::vector<Target>& found) const
{
    if (!control.IsShown() || control.GetVisibleRect().IsEmpty())
        return;
    const auto* button = dynamic_cast<MButton*>(&control);
    // The buttons of captions have no names.
    const std::string key = path + "/" + NameWithoutDigits(control)
        + (button != nullptr ? std::to_string(control.GetHelpText().Length()) : "");
    const auto* rows = dynamic_cast<MRowsControl*>(&control);
    if (const int count = rows != nullptr ? rows->GetRows().GetVisibleCount() : 0; count > 0) {
        // Menus have no names, and differ in their length.
        const bool isMenu = dynamic_cast<MMenu*>(&control) != nullptr && count < 20;
        const std::string list = isMenu ? key + std::to_string(count) + "#" : key;
        // Each row of a short menu is a target of its own: row 3 of five ends in "5#3". Other
        // lists have just two keys, for even and odd rows, so that a long list doesn't take all
        // the turns.
        for (int row = 0; row < count; ++row)
            found.push_back({ list + std::to_string(isMenu ? row : row % 2), &control,
                rows->GetItemRectangle(rows->GetFirstVisibleRow() + row) });
    } else if (control.TakesMouse()) {
        const bool isWorthIt = control.options.tabStop || control.options.stateLook || control.options.link
            || control.options.collapsable || button != nullptr;
        // A graph gets eight targets, of which 1, 4 and 7 start with the right button. Other
        // controls get one if they look usable or are windows, else none.
        const int shares = dynamic_cast<MGraphEditor*>(&control) != nullptr ? 8 : isWorthIt || control.IsWindow();
        for (int share = 0; share < shares; ++share)
            found.push_back({ key + std::to_string(share), &control, control.GetVisibleRect(),
                share % 3 == 1 ? MMouseButton::Right : MMouseButton::Left });
    }
    for (MControl* child : control.GetSubcontrols())
        Collect(*child, key, found);
}

void MStormUser::PickSpot(MControl& window)
{
    std::vector<Target> found;
    Collect(window, {}, found);
    if (found.empty())
        return;
    const Target* best = &dice.Pick(found);
    // A control that is due again ranks like one never used. Asking for the rank also enters the
    // key into turns with 0, which is how Report knows of controls that were seen but not used.
    const auto rank = [&](const Target& target) { return dueAgain.contains(target.key) ? 0 : turns[target.key]; };
    // Three times out of four, 60 more draws compete and the lowest rank wins. Otherwise the first
    // draw stands.
    for (int rival = dice.OneIn(4) ? 0 : 60; rival > 0; --rival)
        if (const Target& other = dice.Pick(found); rank(other) < rank(*best))
            best = &other;
    // Buttons that close the window are left for later.
    if (const auto* button = dynamic_cast<MButton*>(best->control);
        button != nullptr && button->modalValue != MModalValue::None && dice.OneIn(2))
        best = &dice.Pick(found);
    // This has to come before the next lines, which remove the key from dueAgain and raise its
    // count, and so change the rank.
    isAtNewControl = rank(*best) == 0 || (dynamic_cast<MMenu*>(&window) != nullptr && !dice.OneIn(4));
    const auto again = dueAgain.extract(best->key);
    // A control that is due again gets the button that opened the window before.
    last = { best->key, again ? again.mapped() : best->firstButton };
    if (turns[best->key]++ == 0)
        CountAsNew(window);
    const MRect& area = best->area;
    // The far edge is included: a width of 100 gives offsets from 0 to 100.
    const MPoint anywhere = area.Position() + MPoint{ dice.Below(area.width + 1), dice.Below(area.height + 1) };
    const bool isLarge = area.width > 100 && area.height > 60;
    spot = best->control->GetScreenOrigin() + (isLarge || dice.OneIn(3) ? anywhere : area.Center());
}

// The way to a window is taken again for as long as there is something new in it.
void MStormUser::CountAsNew(const MControl& window)
{
    // The walk goes up through the owners, so that every window on the way gets opened again. The
    // outermost one has no owner and needs no opener.
    for (const MControl* each = &window; each != nullptr; each = each->GetTopLevel().GetOwner())
        if (const Opener& opener = openers[MControlRef(each).GetId()]; each->GetTopLevel().GetOwner() != nullptr)
            dueAgain[opener.key] = opener.button;
}

void MStormUser::UseMouse()
{
    using enum MMouseButton;
    // This gives left in 12 of 18 cases, right in 5 and middle in 1. The choice is stored in last,
    // so that a window it opens can be reached the same way.
    if (!isAtNewControl)
        last.button = !dice.OneIn(3) ? Left : dice.OneIn(6) ? Middle : Right;
    const MMouseButton button = last.button;
    // The held button can't go down a second time, so the wheel turns instead.
    if (held && (button == *held || dice.OneIn(2)))
        return system.QueueWheel(dice.Within(3) * MSystemEvent::wheelNotch);
    if (!held)
        system.QueueMoveTo(spot);
    // Of 16 kinds, 0 to 7 are a click, 8 to 10 a double click if the button is the left one, 11 to
    // 13 a short drag, 14 a press that stays down for later turns, and 15 the wheel.
    const int kind = isAtNewControl || held ? 0 : dice.Below(16);
    if (kind == 15)
        return system.QueueWheel(dice.Within(5) * MSystemEvent::wheelNotch);
    system.QueueButton(MSystemEvent::Down(button));
    if (kind == 14) {
        held = button;
        return;
    }
    if (kind >= 11)
        for (int step = 0; step < 3; ++step)
            system.QueueMoveBy({ dice.Within(50), dice.Within(50) });
    system.QueueButton(MSystemEvent::Up(button));
    if (kind >= 8 && kind < 11 && button == Left) {
        system.QueueButton(MSystemEvent::LeftDoubleClick);
        system.QueueButton(MSystemEvent::LeftUp);
    }
}

void MStormUser::UseKeys()
{
    using enum MKey;
    constexpr MKey keys[] = { Enter, Enter, Escape, Tab, Space, Up, Down, Left, Right, PageUp, PageDown, Home, End,
        Backspace, Delete, Insert, F1, F2, MKey('A'), MKey('C'), MKey('V'), MKey('X'), MKey('1'), MKey('7') };
    // Among these are a decimal comma, a number too large for a float, characters special to XML
    // and letters beyond ASCII.
    constexpr std::u16string_view texts[]
        = { u"1,5", u"-3", u"2k", u"1e99", u"nan", u"Warm", u"<b", u"a&b", u"{0}", u"\u00e4\u4e2d", u" " };
    if (dice.OneIn(3)) {
        for (const char16_t character : dice.Pick(texts))
            Stroke(None, character);
        return;
    }
    const MKey key = dice.Pick(keys);
    Stroke(key, key <= Space ? static_cast<char16_t>(key) : 0);
}

// The order is that of a real keyboard: down, character, up. Typed text passes no key and so sends
// characters alone.
void MStormUser::Stroke(MKey key, char16_t character)
{
    if (key != MKey::None)
        system.QueueKey(MSystemEvent::KeyDown, key);
    if (character != 0)
        system.QueueKey(MSystemEvent::Character, MKey::None, character);
    if (key != MKey::None)
        system.QueueKey(MSystemEvent::KeyUp, key);
}

void MStormUser::Report(std::ostream& out) const
{
    out << "  opened gestures\n";
    // The widths 8 and 9 match the two words of the heading.
    for (const auto& [name, kind] : kinds)
        out << std::setw(8) << kind.openings << std::setw(9) << kind.gestures << "  " << name
            << (kind.closesByClickElsewhere ? ", closes by a click elsewhere" : "")
            << (kind.hasCancel ? ", has Cancel" : "") << "\n";
    out << std::ranges::count_if(turns, [](const auto& each) { return each.second > 0; }) << " of " << turns.size()
        << " kinds of controls were used\n";
}
