// Somebody uses a window: a picture after each step, side by side.

#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MControlContent.h"
#include "gui/window/MWindow.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/pictures/MPicture.h"

namespace {

// The least that can be clicked and typed into, so that this shows the window system and nothing above it.
class Item : public MControlContent {
public:
    Item(MControl* parent, MControlType type, const MString& text)
        : MControlContent(parent, text, MContentData::FromItemText(text))
    {
        SetControlType(type);
        // Static items cannot be reached with Tab and do not change their look under the mouse.
        options.stateLook = options.tabStop = type != MControlType::Static;
        layout.ratio = { type == MControlType::Static ? 0 : 100, 0 };
        if (type == MControlType::Button)
            content.alignment = MAlignment::Center;
    }

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

protected:
    // Handles printable characters in an edit and leaves the rest, such as control characters
    // below the space, to the base class. There is no caret: text is added at the end, so typing
    // vocals into "Warm " gives "Warm vocals".
    bool OnEvent(const MSystemEvent& event) override
    {
        if (GetControlType() != MControlType::Edit || event.type != MSystemEvent::Character || event.character < ' ')
            return MControlContent::OnEvent(event);
        SetContentData(MContentData::FromItemText(content.GetText() += event.character));
        return true;
    }
};

class Question : public MWindow {
public:
    Question()
        : MWindow({}, { .title = "Question" })
    {
        MLayout& buttons = AddLayout<MLayoutBottom>();
        buttons.Add<Item>(MControlType::Button, "Yes").onClick.Connect(this, &Question::Agree);
        buttons.Add<Item>(MControlType::Button, "No");
        AddClient<Item>(MControlType::Static, "Replace the preset?").layout.border = { 20, 10 };
    }

private:
    // The value given here is what ShowModal returns to Form::Save; any other result leaves the
    // form unsaved.
    void Agree(const MOnClickParams&) { Close(MModalValue::Yes); }
};

class Form : public MWindow {
public:
    Form()
        : MWindow({}, { .title = "Save preset", .size = { 280, 200 }, .position = { 20, 20 } })
    {
        // Otherwise the window would not stay at the position given above.
        GetTopLevel().options.moveToScreenCenter = false;
        MControl& details = AddLayout<MLayoutTop>().Add<MControl>("details");
        details.SetControlType(MControlType::Panel);
        // The panel itself takes no stop, so the keyboard goes straight to the edits inside it.
        details.options.tabStop = false;
        details.SetCaption("Details");
        MLayout& fields = details.AddLayout<MLayoutGrid>(2);
        fields.Add<Item>(MControlType::Static, "Name");
        fields.Add<Item>(MControlType::Edit, "Warm ");
        fields.Add<Item>(MControlType::Static, "Author");
        fields.Add<Item>(MControlType::Edit, "by ");

        MLayout& buttons = AddLayout<MLayoutBottom>();
        buttons.Add<Item>(MControlType::Button, "Save").onClick.Connect(this, &Form::Save);
        buttons.Add<Item>(MControlType::Button, "Cancel");
        AddClient<Item>(MControlType::ListBox, "Not saved yet").layout.ratio.y = 100;
    }

private:
    void Save(const MOnClickParams&)
    {
        // Blocks until the question is closed. The temporary window lives until the condition has
        // been evaluated.
        if (Question().ShowModal(this) != MModalValue::Yes)
            return;
        // The cast holds because the constructor adds an Item as the client; it has to change
        // along with that type.
        static_cast<Item*>(GetClientControl())->SetContentData(MContentData::FromItemText("Saved"));
        FindControl("Save")->SetEnabled(false);
    }
};

const MPicture session("session", [] {
    constexpr MRect screen = { 0, 0, 400, 300 };
    constexpr int columns = 3;
    MMemoryDesktop desktop;
    desktop.GetSystem().workAreas = { screen };
    // Room for 3 by 3 cells, which the nine shots below fill exactly; a tenth would fall outside
    // the sheet.
    MBitmap sheet({ columns * screen.width, 3 * screen.height }, MBitmap::Kind::Surface);
    MDrawerUsingStyle drawer(sheet, desktop.GetWindows().GetStyle());
    int count = 0;
    // Places the shot by its number: the fifth has count 4 and goes to column 1, row 1, at 400,
    // 300. Leaving out a border of one pixel on each side separates the cells. The text is drawn
    // after the copy, which would otherwise cover it.
    const auto shoot = [&](const char* what) {
        const MRect cell = screen.Moved({ count % columns * screen.width, count / columns * screen.height });
        sheet.CopyRectFrom(cell.Shrunk(1, 1), desktop.TakePicture(screen), { 1, 1 });
        drawer.AlignedTextOut(drawer.GetFont(), cell.Shrunk(6, 2), what, MTextFlags::Bottom, MColor::FromRGB(0xFFFFFF));
        ++count;
    };

    Form form;
    desktop.Open(form);
    shoot("Opened");
    desktop.Type("vocals");
    desktop.Press(MKey::Tab);
    desktop.Type("me");
    desktop.MoveTo(desktop.Find("Cancel"));
    shoot("Typed, Tab, typed; the mouse is over Cancel");
    desktop.MouseDown(desktop.Find("Save"));
    shoot("Save is held down");
    // Runs later, inside MouseUp: releasing the button clicks Save, which opens the question and
    // waits. MouseUp returns only after Yes has been clicked in here.
    desktop.InModalLoop([&] {
        shoot("Released: a dialog");
        desktop.Drag({ desktop.Find("Yes").GetWindow(), { 60, 12 } }, { 70, 60 });
        // The edit is still found by the text it was created with, although it now shows more.
        desktop.Click(desktop.Find("Warm "));
        shoot("Dragged by its caption; the window behind is blocked");
        desktop.Click(desktop.Find("Yes"));
    });
    desktop.MouseUp();
    shoot("Yes");
    // The form is 280 by 200, so 279, 199 is its last pixel at the bottom right.
    desktop.Drag({ form, { 279, 199 } }, { 80, 50 });
    shoot("Enlarged by its corner");
    desktop.Find("details").SetCollapsed(true);
    shoot("The panel is collapsed");
    desktop.Find("details").SetCollapsed(false);
    // The drag is longer than the window is wide or high, so the smallest size stops it and not
    // the mouse. The panel is opened again first, so that it counts towards that size.
    desktop.Drag({ form, { 1, 1 } }, { 400, 400 });
    shoot("As small as it gets, from the top left corner");
    return sheet;
});

} // namespace
