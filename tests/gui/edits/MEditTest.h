#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/MClipboard.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"
#include "tests/support/gui/TestFonts.h"

// A window with one edit, in which every character is 7 by 15.
class MEditTest : public MWindowTest {
protected:
    static constexpr MInputState shift = { .shift = true };
    static constexpr MInputState ctrl = { .control = true };

    MEditTest() { GetFlatStyle().base.fonts[MStdFont::Normal] = LoadFixedFont(); }

    // Opens an edit with room for three lines of 15 characters.
    template <typename Edit = MEdit>
    Edit& OpenEdit(const MString& text, const MEditOptions& options = {})
    {
        window = std::make_unique<MWindow>(MString(), MWindowSetup{ .size = { 300, 150 } });
        window->GetTopLevel().options.keepWindowSize = true;
        Edit& added = window->Add<Edit>("edit", text, options);
        const int barHeight = options.wrapLines ? 0 : 24;
        added.Place({ 10, 10, options.multiLine ? 140 : 116, options.multiLine ? 53 + barHeight : 20 });
        edit = &added;
        Open(*window);
        return added;
    }

    // The spot in the middle of a visible character.
    Spot At(int column, int row = 0) const
    {
        return { *edit, edit->GetView().GetArea().Position() + MPoint{ 7 * column + 3, 15 * row + 7 } };
    }

    // The text with its cursor, "Vo|cal air", or with its selection, "Vocal [air]".
    MString Describe() const
    {
        MString text = edit->GetText();
        const MEditBuffer::Range selection = edit->GetSelection();
        text.Insert(selection.end, selection.IsEmpty() ? "|" : "]");
        text.Insert(selection.start, selection.IsEmpty() ? "" : "[");
        return text;
    }

    MClipboard& GetClipboard() { return GetWindows().GetClipboard(); }

    std::unique_ptr<MWindow> window;
    MEdit* edit = nullptr;
};
