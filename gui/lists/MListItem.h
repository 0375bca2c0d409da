#pragma once

#include "core/MObject.h"
#include "gui/text/MContentData.h"

// The base of the rows of lists, trees and menus. A kind of item says what it shows; one that stands for data elsewhere
// reads that data when it is asked. After changing an item of a shown control, call the control's Actualise.
class MListItem : public MObject {
public:
    MListItem() = default;
    MListItem(const MListItem&) = delete;
    MListItem& operator=(const MListItem&) = delete;

    // The current row may show more than the others.
    virtual MContentData GetContent(bool current) const = 0;
    // The text by which searches and state files find the item. An item without one can't be found.
    virtual MString GetText() const { return {}; }

    virtual MCheckBoxState GetCheckState() const { return checkState; }
    virtual void SetCheckState(MCheckBoxState state) { checkState = state; }
    bool IsChecked() const { return GetCheckState() != MCheckBoxState::Off; }
    MCheckBoxState GetToggledCheckState() const { return IsChecked() ? MCheckBoxState::Off : MCheckBoxState::On; }

    // The attribute "check" of a description or a state; off when it is absent.
    static MCheckBoxState ReadCheckState(const MXMLElement& element);

    bool enabled = true;
    bool hasCheckBox = true; // shown only by controls with item checks
    bool selected = false; // counts only in lists with multiple selection
    std::int64_t tag = 0; // free for the code that fills the control

protected:
    // Reads "check", "hascheckbox" and "enabled" of an item's description, and returns the content that it describes.
    MContentData ReadDescription(const MXMLElement& element);

private:
    MCheckBoxState checkState = MCheckBoxState::Off;
};
