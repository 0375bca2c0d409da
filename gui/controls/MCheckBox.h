#pragma once

#include "gui/window/MControlContent.h"
#include "values/MSwitchValue.h"
#include "values/MValueStorage.h"

#include <array>

// A mark beside a content; in a group, a radio button. It changes as the mouse button or Enter goes down, and posts
// onNotify.
class MCheckBox : public MControlContent {
public:
    // The variable is the first value, or a field that it shows and changes: `&settings.linear`.
    explicit MCheckBox(
        MControl* parent, MString name = {}, MContentData content = {}, MValueStorage<bool> variable = {});
    MCheckBox(MControl* parent, MString name, const MString& text, MValueStorage<bool> variable = {});
    // With the label and help of the value's description.
    MCheckBox(MControl* parent, MString name, MValueHandle value);

    MCheckBoxState GetState() const;
    bool IsChecked() const { return GetState() == MCheckBoxState::On; }
    // These don't notify. In a group, any change selects this one.
    void SetState(MCheckBoxState state);
    void SetChecked(bool on) { SetState(on ? MCheckBoxState::On : MCheckBoxState::Off); }
    void SetStateVariable(MValueStorage<bool> variable);
    // It shows that value, and a click changes it. For an item of a choice it is a radio button. See Bind.
    void SetValue(MSwitchValue newValue);
    // What a click does.
    void Toggle();

    static void MakeGroup(const std::vector<MCheckBox*>& boxes);
    MCheckBox* GetSelectedInGroup() const;

    // In place of the style's mark. The picture outlives the box.
    void SetStateImage(MCheckBoxState state, const MBitmap* picture, std::uint8_t alpha = 255);

    MSize GetContentSize() override;
    MControlLook GetLook() const override;
    MStdCursor GetCursor(MPoint) const override { return MStdCursor::Link; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool threeState = false; // off, on, grayed, off...
    MCheckBoxState defaultState; // where a state file names none

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    struct Image {
        const MBitmap* picture = nullptr;
        std::uint8_t alpha = 255;
    };

    void StoreState(MCheckBoxState state);

    MValueStorage<bool> checked; // true while it is grayed, too
    bool grayed = false;
    MSwitchValue value;
    std::vector<MControlRef> group;
    std::array<Image, 3> images;
};
