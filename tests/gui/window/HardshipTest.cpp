/*
 * Puts one crowded window through failing allocations, extreme sizes and changes of style, and
 * then compares it pixel by pixel with a second window that was spared the ordeal or created
 * afterwards. The comparison finds leftovers that no single property would show. It depends on
 * both windows having the same content and the same focus, which is why they share a type and
 * LookAlike sets the focus itself.
 */
#include "gui/style/MTexturedStyle.h"
#include "gui/window/MControlContent.h"
#include "gui/window/MControlInvalidator.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutCorner.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

// Windows in the built-in look, while memory, room and the look itself change under them.
namespace {

// With every kind of layout.
struct Crowded : MWindow {
    Crowded()
        : MWindow({}, { .title = "Crowded" })
    {
        AddLabel(AddLayout<MLayoutBottom>(), "Ok").onClick.Connect(this, &Crowded::OnClick);
        AddLabel(AddLayout<MLayoutTop>(), "A text that is long enough to be wrapped").layout.plastic = true;
        MLayout& grid = AddLayout<MLayoutGrid>(2);
        for (const char* text : { "Attack", "12 ms", "Release" })
            AddLabel(grid, text);

        MControl& panel = AddClient<MControl>();
        panel.SetControlType(MControlType::Panel);
        panel.SetCaption("Bands");
        MLayoutCorner& corner = panel.AddLayout<MLayoutCorner>();
        corner.SetCorner(MLayoutCorner::TopLeft, panel.Add<MControl>());
        AddLabel(panel.AddLayout<MLayoutSwitch>(), "Page");
    }

    // The text doubles as the control's name, which is how the tests find "Ok". The default size
    // is applied last, after the type has been set to a button.
    MControl& AddLabel(MLayout& where, const char* text)
    {
        MControl& label = where.Add<MControlContent>(text, MContentData::FromText(text));
        label.SetControlType(MControlType::Button);
        label.ApplyStyleDefaultSize();
        return label;
    }

    void OnClick(const MOnClickParams&) { Close(MModalValue::OK); }

    MControlInvalidator invalidator{ *this };
};

class Hardship : public MWindowTest {
protected:
    Hardship()
        : MWindowTest(LoadBuiltInStyle())
    {
    }

    // Colours and sizes are loaded before the definition, and the windows are repainted last, when
    // the style is complete. The cast throws if the current style isn't a textured one.
    void ChangeStyle(const char* factor, const char* color)
    {
        MXMLElement settings;
        settings.SetAttribute("ResizeX", factor);
        settings.SetAttribute("ResizeY", factor);
        settings.SetAttribute("maincolor0", color);
        auto& style = dynamic_cast<MTexturedStyle&>(GetWindows().GetStyle());
        style.LoadColorsAndSize(settings);
        style.LoadDefinition();
        GetWindows().RepaintWindowsOfStyle(style);
    }

    bool LookAlike(MControl& a, MControl& b)
    {
        // A focused control may be drawn differently, and earlier input may have moved the focus,
        // so both windows get it at the same place.
        for (MControl* window : { &a, &b })
            window->FindControl("Ok")->SetFocus();
        const MBitmap first = a.GetTopLevel().PaintToBitmap(), second = b.GetTopLevel().PaintToBitmap();
        // The sizes are compared too, as 20 by 10 and 10 by 20 pixels could otherwise pass for
        // equal.
        return first.GetSize() == second.GetSize() && std::ranges::equal(first.GetPixels(), second.GetPixels());
    }
};

TEST_F(Hardship, MemoryMayRunOutAtAnyPointOfAWindowsLife)
{
    Crowded reference;
    Open(reference);
    traceHook = [](const MString&) {};
    // One short life of two windows: a dialog is shown over the editor and closed by its button,
    // and a popup outlives its owner. The spy is declared after the windows and so disconnects
    // from the editor before they are destroyed.
    const auto live = [&](MControl& editor) {
        Crowded dialog, popup;
        auto owner = std::make_unique<MWindow>();
        const MEventSpy closes(editor.onClose);
        dialog.ShowModeless(&editor);
        popup.GetTopLevel().SetOwner(owner.get());
        owner.reset();
        Click(*dialog.FindControl("Ok"));
    };

    for (const auto kind : { MMemoryShortage::Kind::Once, MMemoryShortage::Kind::Lasting })
        for (long allocation = 1;; ++allocation) {
            bool struck;
            {
                const MMemoryShortage shortage(allocation, kind);
                MGuard("", [&] { live(reference); });
                // Read while the shortage still exists, since its end restores normal memory for
                // the checks below.
                struck = shortage.HasStruck();
            }
            Wait(200);
            reference.onClose.Send({}); // finds no receiver that is gone
            // Only the reference may be left. ASSERT ends the test at the first failure, as later
            // rounds would start from a damaged state.
            ASSERT_EQ(GetWindows().GetWindows().size(), 1u) << allocation;
            ASSERT_FALSE(reference.GetTopLevel().OwnsShownDialog()) << allocation;
            if (!struck)
                break;
        }
    Crowded fresh;
    EXPECT_TRUE(LookAlike(reference, fresh));
}

TEST_F(Hardship, AWindowIsAsBeforeAfterAnySize)
{
    // The reference is never opened or resized, so it shows what the window has to look like after
    // returning to its usual size.
    Crowded window, reference;
    Open(window);
    const MSize usual = window.GetSize();
    for (const MSize size : { MSize{ 0, 0 }, { 1, 1 }, { -5, 40 }, { 30, 0 }, { 65535, 3 }, { 65535, 65535 } }) {
        window.SetSize(size);
        Click(Spot(window, { 0, 0 }));
        Press(MKey::Tab);
        window.SetSize(usual);
        EXPECT_TRUE(LookAlike(window, reference)) << size.width << " by " << size.height;
    }
}

TEST_F(Hardship, OpenAndHiddenWindowsFollowTheirStyle)
{
    Crowded shown, hidden;
    Open(shown);
    Open(hidden);
    // Closing hides the window but keeps the object, which has to follow the style without being
    // on screen.
    hidden.Close(MModalValue::OK);
    for (const auto& [factor, color] : { std::pair("2", "0000FF"), { "0.8", "00FF00" }, { "1", "F9A002" } }) {
        ChangeStyle(factor, color);
        // Created after the change, so it has known no style but the new one.
        Crowded fresh;
        EXPECT_TRUE(LookAlike(shown, fresh)) << factor;
        EXPECT_TRUE(LookAlike(hidden, fresh)) << factor;
        EXPECT_EQ(shown.GetTopLevel().GetRectangle().Size(), fresh.GetSize()) << factor;
    }
}

} // namespace
