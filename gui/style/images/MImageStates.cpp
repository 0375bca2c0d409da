/*
 * Holds the images and alphas of one part of a control by state, and picks those that suit a draw
 * state. The constructor reads the set's layout and fill first, as defaults for each state's own
 * element. Images and alphas are chosen separately by the same rules in Choose, so a state can
 * show a simpler state's image with an alpha of its own.
 */
#include "gui/style/images/MImageStates.h"

#include "gui/style/definition/Attributes.h"

MImageStates::MImageStates(const MXMLElement& element, const MStyleSource& source)
{
    MImageLayout layout;
    layout.Read(element);
    MFillDescription fill;
    fill.Read(element);

    // In the order of the State enumeration, which indexes it.
    static constexpr const char* names[]
        = { "normal", "focused", "hl", "focusedhl", "clicked", "clickedfocused", "clickedhl", "momentary", "disabled" };
    for (const State state : images.Items()) {
        const MString name = names[int(state)];
        if (state == State::Normal || element.FindSubItem(name))
            images[state].emplace().Read(element.GetRequiredSubItem(name), source, layout, fill);
        // These two get no alpha unless one is given, so that Choose passes on to a simpler
        // clicked state. The others get 255, which would hide that state's alpha: a momentary
        // click would ignore "clickedalpha".
        const bool refinesClicked = state == State::ClickedFocused || state == State::Momentary;
        if (!refinesClicked || element.HasAttribute(name + "alpha"))
            alphas[state] = ReadByte(element, name + "alpha", 255);
    }
    border = { source.ReadMeasure(element, "borderx"), source.ReadMeasure(element, "bordery") };
    contentOffset = { source.ReadMeasure(element, "contentoffsetx"), source.ReadMeasure(element, "contentoffsety") };
}

MImageStates::MImageStates(const MXMLElement& parent, const MString& name, const MStyleSource& source)
    : MImageStates(parent.GetRequiredSubItem(name), source)
{
}

// Chooses the most specific state that applies and exists.
MImageStates::State MImageStates::Choose(MDrawState state, auto exists)
{
    if (!state.enabled && exists(State::Disabled))
        return State::Disabled;
    if (!state.enabled) // a switch that is on still shows that
        return state.clicked && !state.momentary && exists(State::Clicked) ? State::Clicked : State::Normal;
    // The first match wins, so the order is the priority. When clicked, highlighted and focused
    // with only normal, focused and clicked images, the two combined states are passed over and
    // Clicked is taken.
    const std::pair<State, bool> candidates[] = {
        { State::Momentary, state.clicked && state.momentary },
        { State::ClickedHighlighted, state.clicked && state.highlighted },
        { State::ClickedFocused, state.clicked && state.focused },
        { State::Clicked, state.clicked },
        { State::FocusedHighlighted, state.focused && state.highlighted },
        { State::Focused, state.focused },
        { State::Highlighted, state.highlighted },
    };
    for (const auto& [candidate, applies] : candidates)
        if (applies && exists(candidate))
            return candidate;
    // Returned without asking exists: both constructors see to it that the normal image is there.
    return State::Normal;
}

const MStateImage& MImageStates::GetImage(MDrawState state) const
{
    return *images[Choose(state, [&](State candidate) { return images[candidate].has_value(); })];
}

std::uint8_t MImageStates::GetAlpha(MDrawState state) const
{
    // A set that was never read has no alphas at all and gets 0 here.
    return alphas[Choose(state, [&](State candidate) { return alphas[candidate].has_value(); })].value_or(0);
}

void MImageStates::Paint(MDrawer& drawer, const MRect& area, MDrawState state) const
{
    GetImage(state).Paint(drawer, area, GetAlpha(state));
}
