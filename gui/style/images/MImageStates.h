#pragma once

#include "gui/style/definition/MEnumTable.h"
#include "gui/style/images/MStateImage.h"

#include <optional>

// One part of a control in all its states. Only the normal one is required: a state without an image of its own takes
// that of a simpler state, and keeps its own alpha.
class MImageStates {
public:
    MImageStates() { images[State::Normal].emplace(); }
    MImageStates(const MXMLElement& element, const MStyleSource& source);
    // Reads the child element of that name, which is required.
    MImageStates(const MXMLElement& parent, const MString& name, const MStyleSource& source);

    MStateImage& GetNormal() { return *images[State::Normal]; }
    const MStateImage& GetNormal() const { return *images[State::Normal]; }
    const MStateImage& GetImage(MDrawState state) const;
    std::uint8_t GetAlpha(MDrawState state) const;

    void Paint(MDrawer& drawer, const MRect& area, MDrawState state) const;

    // These are used only when the set is a control's body.
    MSize border;
    MPoint contentOffset;

private:
    enum class State {
        Normal,
        Focused,
        Highlighted,
        FocusedHighlighted,
        Clicked,
        ClickedFocused,
        ClickedHighlighted,
        Momentary,
        Disabled
    };

    static State Choose(MDrawState state, auto exists);

    MEnumTable<State::Disabled, std::optional<MStateImage>> images;
    MEnumTable<State::Disabled, std::optional<std::uint8_t>> alphas; // without one, that of a simpler state counts
};
