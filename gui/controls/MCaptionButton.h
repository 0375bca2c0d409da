#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/text/MContentData.h"
#include "gui/window/MAccessory.h"
#include "gui/window/MControl.h"
#include "values/MSwitchValue.h"

class MButton;

// A command or switch in the caption of a window or panel. That control owns it, and its caption panel shows a button
// for it, left of the standard ones and in the order of adding:
//
//     AddCaptionButton(panel, "Random", MContentData::FromText(Translate("Random"))).onClick.Connect(this, ...);
class MCaptionButton : public MEventTarget, public MAccessory {
public:
    // `name` identifies the button's switch state in the state file.
    MCaptionButton(MControl& owner, MString name, MContentData content);
    ~MCaptionButton() override;

    const MString& GetName() const { return name; }
    MControl& GetOwner() const { return owner; }
    // The button in the caption panel; null until the caption has been arranged.
    MButton* GetShownButton() const;

    const MContentData& GetContent() const { return content; }
    void SetContentData(MContentData newContent);
    const MString& GetHelpText() const { return helpText; }
    void SetHelpText(MString text);
    bool IsVisible() const { return visible; }
    void SetVisible(bool newVisible);
    void SetEnabled(bool newEnabled);

    // Makes the button a toggle whose state is kept in a field or, given a plain value, in the button itself.
    void SetSwitchedVariable(MValueStorage<bool> variable) { SetValue({ MakeSwitch(variable) }); }
    void SetValue(MSwitchValue newValue); // see Bind
    void SetSwitchedContent(std::optional<MContentData> newContent);
    bool IsSwitched() const { return value && value.IsOn(); }
    void SetSwitched(bool on); // doesn't fire onClick

    // For the caption panel: creates the shown button in it if there is none, and updates that from this object.
    MButton& UpdateButton(MControl& panel, int index);

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    bool HasHelp() const override { return !helpText.IsEmpty(); }

    bool separator = false; // a gap to its right
    int minimalWidth = 0; // at 100 %: a text that changes then doesn't shift the buttons beside it
    std::int64_t tag = 0;
    MEvent<MOnItemParams<MCaptionButton*>> onClick; // a toggle already has its new state when this fires

private:
    void OnButtonClick(const MOnClickParams&) { onClick.Send({ .sender = this, .item = this }); }

    MControl& owner;
    MString name;
    MString helpText;
    MContentData content;
    std::optional<MContentData> switchedContent;
    MSwitchValue value;
    bool visible = true;
    bool enabled = true;
    MControlRef button;
};

// Lets EnableIf and ShowIf work on caption buttons.
inline MControl& GetRuleOwner(MCaptionButton& button)
{
    return button.GetOwner();
}

// Adds a button to a control's caption. The arguments are those of the button's constructor after the owner.
template <typename Button = MCaptionButton, typename... Arguments>
Button& AddCaptionButton(MControl& owner, Arguments&&... arguments)
{
    Button& added = owner.AddOwnedObject(std::make_unique<Button>(owner, std::forward<Arguments>(arguments)...));
    owner.Repaint();
    return added;
}
