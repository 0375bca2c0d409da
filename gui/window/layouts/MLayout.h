#pragma once

#include "gui/window/layouts/MSizeNeeds.h"
#include "gui/window/layouts/MStretchFlags.h"

#include <optional>
#include <utility>
#include <vector>

class MControl;
class MXMLElement;

// Places some of the children of its owner. A control's layouts work in the order in which they were added: each takes
// what it needs of the client area and leaves the rest to the next; the client control gets what the last one leaves.
class MLayout {
public:
    // Whether the controls' minimal or current sizes are measured.
    enum class Measure { Minimal, Current };

    // Create layouts through MControl::AddLayout.
    explicit MLayout(MControl& owner)
        : owner(owner)
    {
    }
    virtual ~MLayout();
    MLayout(const MLayout&) = delete;
    MLayout& operator=(const MLayout&) = delete;

    // Creates a child of the owner, with the constructor's arguments after the parent, and places it next.
    template <typename Control, typename... Arguments>
    Control& Add(Arguments&&... arguments)
    {
        Control& control = *new Control(&owner, std::forward<Arguments>(arguments)...);
        AddControl(control);
        return control;
    }
    // Adds an existing child of the owner, taking it out of its previous layout.
    virtual void AddControl(MControl& control) { Hold(control); }
    virtual void Remove(MControl& control);

    MControl& GetOwner() const { return owner; }
    const std::vector<MControl*>& GetControls() const { return controls; }
    int GetSpacing() const; // between neighbours, and to what follows

    // Places the controls, and returns what is left of the area.
    virtual MRect Arrange(const MRect& area) = 0;
    virtual void ComputeSize(MSizeNeeds& needs, Measure measure) = 0;
    virtual MStretchFlags GetStretchFlags() const { return {}; }

    virtual void LoadFromXml(const MXMLElement& element);
    virtual void LoadControlAttributes(MControl&, const MXMLElement&) { }

    // Lets a control fill a cell, or aligns it there, as its settings say.
    static void PlaceControl(MControl& control, const MRect& cell);
    // A control's size including its layout border.
    static MSize MeasureControl(const MControl& control, Measure measure);

    int layoutSpace = 0; // added to the style's spacing
    std::optional<int> fixedSpacing; // in pixels, in place of these two
    MPoint defaultBorder = { -1, -1 }; // given to controls that are added, unless negative

protected:
    void Hold(MControl& control);

private:
    MControl& owner;
    std::vector<MControl*> controls;
};
