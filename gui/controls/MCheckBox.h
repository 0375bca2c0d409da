#pragma once

#include "gui/window/MControlContent.h"
#include "values/MSwitchValue.h"

#include <array>

// A mark beside a content; in a group, a radio button. It changes as the mouse button or Enter goes down, and posts
// onNotify.
class MCheckBox : public MControlContent {
public:
    // `variable` is the initial state, or a field that the box shows and changes: `&settings.linear`.
    explicit MCheckBox(
        MControl* parent, MString name = {}, MContentData content = {}, MValueStorage<bool> variable = {});
    MCheckBox(MControl* parent, MString name, const MString& text, MValueStorage<bool> variable = {});
    // Binds the box to a value, and takes label and help from the value's description.
    MCheckBox(MControl* parent, MString name, MValueHandle value);

    MCheckBoxState GetState() const;
    bool IsChecked() const { return GetState() == MCheckBoxState::On; }
    // These set the state without notifying. In a group, any change selects this box.
    void SetState(MCheckBoxState state);
    void SetChecked(bool on) { SetState(on ? MCheckBoxState::On : MCheckBoxState::Off); }
    void SetStateVariable(MValueStorage<bool> variable) { SetValue({ MakeSwitch(variable) }); }
    // Makes the box show and change a value. For an item of a choice it becomes a radio button. See Bind.
    void SetValue(MSwitchValue newValue);
    // Changes the state as a click does.
    void Toggle();

    static void MakeGroup(const std::vector<MCheckBox*>& boxes);
    MCheckBox* GetSelectedInGroup() const;

    // Replaces the style's mark for one state. The picture has to outlive the box.
    void SetStateImage(MCheckBoxState state, const MBitmap* picture, std::uint8_t alpha = 255);

    MSize GetContentSize() override;
    MControlLook GetLook() const override;
    MStdCursor GetCursor(MPoint) const override { return MStdCursor::Link; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool threeState = false; // clicks cycle through off, on and grayed
    MCheckBoxState defaultState; // used when the state file has no state for the box

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    struct Image {
        const MBitmap* picture = nullptr;
        std::uint8_t alpha = 255;
    };

    void StoreState(MCheckBoxState state);

    MSwitchValue value; // also on while the box is grayed
    bool grayed = false;
    std::vector<MControlRef> group;
    std::array<Image, 3> images;
};
