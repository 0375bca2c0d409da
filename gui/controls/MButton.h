#pragma once

#include "gui/window/MControlContent.h"
#include "values/MSwitchValue.h"
#include "values/MValueStorage.h"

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
    // With the text, icon and modal value of its kind.
    MButton(MControl* parent, MString name, Kind kind);

    // The one place where it acts. The point is in the window.
    virtual void Press(MPoint point = {});

    // For the small buttons inside another control: flat, tight around the content, and without focus or help.
    void BlendIntoParent();

    bool IsSwitched() const;
    // Doesn't notify. In a group, switching one on switches the others off.
    void SetSwitched(bool on);
    // Makes it switchable: on while that field is true, or with a plain value from there on.
    void SetSwitchedVariable(MValueStorage<bool> variable);
    // Makes it switchable: it shows that value, and a press changes it. See Bind.
    void SetValue(MSwitchValue newValue);
    // Shown while it is on, except in a group.
    void SetSwitchedContent(std::optional<MContentData> newContent);
    // Makes them switchable. The field, which outlives them, holds the switchedValue of the one that is on; this sets
    // these to 0, 1, 2...
    static void MakeGroup(const std::vector<MButton*>& buttons, int& field);

    const MContentData& GetContent() const override;
    MDrawState GetDrawState() const override;
    MControlLook GetLook() const override;
    MStdCursor GetCursor(MPoint) const override { return MStdCursor::Link; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    MModalValue modalValue = MModalValue::None; // any other closes its window with this result
    bool switchable = false;
    // In a group
    int switchedValue = 0;
    bool unswitchable = false; // a press on the one that is on leaves none on
    int unswitchedValue = -1;
    FlatBackground flatBackground = FlatBackground::UnderMouse;

protected:
    // It is held from the first of mouse and key that goes down to the last that goes up.
    virtual void BeginPress(MPoint) { }
    // Not completed when it was let go elsewhere, or lost the mouse or the keys.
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
    void InvalidateGroup();

    MValueStorage<bool> switched;
    MSwitchValue value;
    std::optional<MContentData> switchedContent;
    int* groupField = nullptr;
    std::vector<MControlRef> group;
    bool heldByMouse = false;
    bool heldByKey = false;
};
