#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/text/MContentData.h"
#include "gui/window/MAccessory.h"
#include "gui/window/MControl.h"
#include "values/MSwitchValue.h"
#include "values/MValueStorage.h"

class MButton;

// A command or switch in the caption of a window or panel. That control owns it, and its caption panel shows a button
// for it, left of the standard ones and in the order of adding:
//
//     AddCaptionButton(panel, "Random", MContentData::FromText(Translate("Random"))).onClick.Connect(this, ...);
class MCaptionButton : public MEventTarget, public MAccessory {
public:
    // The name is that of its switch in the state file.
    MCaptionButton(MControl& owner, MString name, MContentData content);
    ~MCaptionButton() override;

    const MString& GetName() const { return name; }
    MControl& GetOwner() const { return owner; }
    // Null until the caption has been arranged.
    MButton* GetShownButton() const;

    const MContentData& GetContent() const { return content; }
    void SetContentData(MContentData newContent);
    const MString& GetHelpText() const { return helpText; }
    void SetHelpText(MString text);
    bool IsVisible() const { return visible; }
    void SetVisible(bool newVisible);
    void SetEnabled(bool newEnabled);

    // Makes it a switch: of that field, or from a plain value on.
    void SetSwitchedVariable(MValueStorage<bool> variable);
    void SetValue(MSwitchValue newValue); // see Bind
    void SetSwitchedContent(std::optional<MContentData> newContent);
    bool IsSwitched() const { return switched.Get(); }
    void SetSwitched(bool on); // without onClick

    // For the caption panel: makes its button there if there is none, and brings it up to date.
    MButton& UpdateButton(MControl& panel, int index);

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    bool HasHelp() const override { return !helpText.IsEmpty(); }

    bool separator = false; // a gap to its right
    std::int64_t tag = 0;
    MEvent<MOnItemParams<MCaptionButton*>> onClick; // a switch has changed by then

private:
    void OnButtonClick(const MOnClickParams&);

    MControl& owner;
    MString name;
    MString helpText;
    MContentData content;
    std::optional<MContentData> switchedContent;
    MValueStorage<bool> switched;
    MSwitchValue value;
    bool switchable = false;
    bool visible = true;
    bool enabled = true;
    MControlRef button;
};

// For EnableIf and ShowIf.
inline MControl& GetRuleOwner(MCaptionButton& button)
{
    return button.GetOwner();
}

// With the constructor's arguments after the owner.
template <typename Button = MCaptionButton, typename... Arguments>
Button& AddCaptionButton(MControl& owner, Arguments&&... arguments)
{
    Button& added = owner.AddOwnedObject(std::make_unique<Button>(owner, std::forward<Arguments>(arguments)...));
    owner.Repaint();
    return added;
}
