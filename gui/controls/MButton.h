#pragma once

#include "gui/window/MControlContent.h"
#include "values/MSwitchValue.h"

#include <optional>

// A push button; when switchable, a toggle; and in a group, one of several choices. However it is pressed, by mouse or
// by Enter, it posts onClick, and before that onNotify if it is switchable.
//
//     buttons.Add<MButton>("load", Translate("Load")).onClick.Connect(this, &MEditor::OnLoad);
//
// With the type NoBackground it is flat, and shows itself only under the mouse.
class MButton : public MControlContent {
public:
    enum class Kind { OK, Cancel, Close, Yes, No, Process };
    enum class FlatBackground { UnderMouse, Always, Never };

    explicit MButton(MControl* parent, MString name = {}, MContentData content = {});
    MButton(MControl* parent, MString name, const MString& text);
    MButton(MControl* parent, MString name, MStdIcon icon);
    // Makes a dialog button with the text, icon and modal value of its kind.
    MButton(MControl* parent, MString name, Kind kind);

    // Does what a click or Enter does: toggles, posts onClick and applies modalValue. The point is in window
    // coordinates.
    virtual void Press(MPoint point = {});

    // For the small buttons inside another control: flat, tight around the content, and without focus or help.
    void BlendIntoParent();

    bool IsSwitched() const { return value && value.IsOn(); }
    // Sets the toggle state without notifying. In a group, switching one button on switches the others off.
    void SetSwitched(bool on);
    // Makes the button a toggle whose state is kept in a field or, given a plain value, in the button itself.
    void SetSwitchedVariable(MValueStorage<bool> variable) { SetValue({ MakeSwitch(variable) }); }
    // Makes the button a toggle that shows and changes a value. See Bind.
    void SetValue(MSwitchValue newValue);
    // Sets the content that is shown while the button is switched on. It isn't used in a group.
    void SetSwitchedContent(std::optional<MContentData> newContent);
    // Makes the buttons a radio group and numbers their switchedValue from 0. `field`, which has to outlive them, holds
    // the switchedValue of the one that is on.
    static void MakeGroup(const std::vector<MButton*>& buttons, int& field);

    const MContentData& GetContent() const override;
    MDrawState GetDrawState() const override;
    MControlLook GetLook() const override;
    MStdCursor GetCursor(MPoint) const override { return MStdCursor::Link; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    MModalValue modalValue = MModalValue::None; // unless None, a press closes the window with this result
    // For buttons in a group
    int switchedValue = 0;
    bool unswitchable = false; // pressing the button that is on switches all off
    int unswitchedValue = -1;
    FlatBackground flatBackground = FlatBackground::UnderMouse;

protected:
    // Called when the button goes down. Mouse and Enter may both hold it: the first of them begins the press, and the
    // last ends it.
    virtual void BeginPress(MPoint) { }
    // `completed` is false when the mouse was released elsewhere, or the button lost the mouse or the focus.
    virtual void EndPress(MPoint point, bool completed);

    bool OnEvent(const MSystemEvent& event) override;
    bool WindowEventHook(const MSystemEvent& event) override;
    void OnContentChanged(MContentData& changed) override { changed.alignment = MAlignment::Center; }
    void PaintWindowBitmap(MDrawer& drawer) override;

private:
    bool IsHeld() const { return heldByMouse || heldByKey; }
    void Hold(bool& holder, MPoint point);
    void LetGo(bool& holder, MPoint point, bool completed);
    bool OnEnter(const MSystemEvent& event);

    MSwitchValue value;
    std::optional<MContentData> switchedContent;
    bool heldByMouse = false;
    bool heldByKey = false;
};
