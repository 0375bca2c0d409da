/*
 * Edits the frequency areas through their settings window, through presets and through stored XML,
 * and checks the list in the model and the rectangles on the graph. The button opens the settings
 * or, once there is a preset, a menu. Both are modal, so the helpers queue what happens inside,
 * and in each case the button is clicked afterwards. items belongs to the fixture's own effect,
 * not to that of a second session.
 */
#include "editors/equalizer/areas/MAreaList.h"
#include "editors/equalizer/areas/MAreasGraph.h"
#include "editors/presets/MPresetUI.h"
#include "gui/edits/MEdit.h"
#include "gui/lists/MMenu.h"
#include "gui/values/MControlValue.h"
#include "tests/editors/equalizer/MEqualizerGraphTest.h"
#include "tests/support/gui/MLiveWindowTest.h"

namespace {

class Areas : public MEqualizerGraphTest {
protected:
    // While there are no presets, the button opens the window at once.
    void InAreaSettings(const std::function<void(MAreaList&)>& use)
    {
        // Runs while the window is open. The click on Ok is needed to end the modal loop, or the
        // click on the button would not return.
        InModalLoop([&] {
            use(Find<MAreaList>("ListBox"));
            Click(Find("okbutton"));
        });
        Click(Find("Areas"));
    }

    // The newest window is the menu.
    void ChooseFromMenu(int row)
    {
        InModalLoop([this, row] {
            const auto& menu = dynamic_cast<MRowsControl&>(*GetWindows().GetWindows().back());
            Click({ menu, menu.GetItemRectangle(row).Center() });
        });
    }

    const std::vector<FrequencyArea>& items = effect.model.areas.items;
};

} // namespace

TEST_F(Areas, AreAddedNamedReorderedAndDeleted)
{
    InAreaSettings([&](MAreaList& list) {
        EXPECT_FALSE(Find("Name").IsEnabled());
        for (const char* name : { "Bass", "Voice" }) {
            // A new area is selected and its name takes the keys, so typing right after the click
            // names it.
            Click(Find("Add"));
            Type(name);
        }
        // Applies to the selected area, which is the one added last.
        Find<MControlValue>("Max").SetNormalizedValue(1);
        ASSERT_EQ(items.size(), 2u);
        EXPECT_EQ(items[1].highest, BandPoint::highestFrequency);

        // Both places are read before the drag, which moves the first row onto the second.
        const MPoint first = list.GetItemRectangle(0).Center(), second = list.GetItemRectangle(1).Center();
        Drag({ list, first }, second - first);
        EXPECT_EQ(items[0].name + items[1].name, "VoiceBass");
        EXPECT_EQ(Find<MEdit>("Name").GetText(), "Bass") << "the selection goes along";
        // Clicking a check box must not move the selection. Bass stays selected, so the first
        // Delete below removes it and Voice is left.
        Click({ list, list.GetItemCheckRectangle(0).Center() });
        EXPECT_TRUE(!items[0].isEnabled && items[1].isEnabled);

        Click(Find("Delete"));
        EXPECT_EQ(Find<MEdit>("Name").GetText(), "Voice");
        Click(Find("Delete"));
        EXPECT_EQ(Find<MEdit>("Name").GetText(), "");
        EXPECT_TRUE(items.empty());
    });
}

TEST_F(Areas, AreStoredAsAPresetAndChosenInAnotherInstance)
{
    Change([](MEqualizerBase& model) {
        // One area with its values filled in and one with defaults, so that both kinds pass
        // through the preset.
        model.areas.items = { { .name = "Air", .lowest = 4, .color = MColor::FromARGB(0x80102030), .row = 2 }, {} };
        model.areas.invertsRows = true;
    });
    MPresetManager& presets = Find("Areas").GetOwnedObjects<MPresetUI>().front()->GetManager();
    presets.AddPreset(presets.library.Read(), "Mine");
    // With this editor closed, Find reaches the controls of the other instance.
    session.CloseEditor();

    MEditorSession other(*this);
    other.OpenEditor();
    // The library now holds a preset, so the button shows the menu, with the preset in its first
    // row.
    ChooseFromMenu(0);
    Click(Find("Areas"));
    EXPECT_TRUE(other.effect.model.areas == effect.model.areas);
    EXPECT_TRUE(IsUpToDate(other.GetEditor()));
}

TEST_F(Areas, APresetMayHoldNone)
{
    Change([](MEqualizerBase& model) { model.areas.maximizesRows = false; });
    MPresetManager& presets = Find("Areas").GetOwnedObjects<MPresetUI>().front()->GetManager();
    // A preset without areas must still load, and not be taken for a failure.
    EXPECT_TRUE(presets.LoadPreset(presets.AddPreset(presets.library.Read(), "None").value()));

    Change([](MEqualizerBase& model) { model.areas.maximizesRows = true; });
    // This preset has a name and nothing else. In a new model the rows are maximized, so the
    // missing attribute must be read as off and not as the default.
    MXMLElement ofOlderVersion("preset");
    ofOlderVersion.SetAttribute("name", "All off");
    EXPECT_TRUE(presets.LoadPreset(presets.library.Add(presets.library.Read(), ofOlderVersion)));
    EXPECT_FALSE(effect.model.areas.maximizesRows) << "older versions name it only when it is on";
}

TEST_F(Areas, StandInTheirRows)
{
    const MRect plot = graphEditor.GetGraphArea();
    // Rows 2, 3 and 4 share the height of the plot, less one pixel, in three equal parts.
    const int third = MGraphTransform::Round((plot.height - 1) / 3.0);
    struct Case {
        const char* why;
        FrequencyAreas layout;
        int top, bottom;
    };
    // Rows count from 0 and are 20 pixels high unless maximized, so row 2 covers 40 to 60 pixels
    // from its edge.
    for (const Case& c : {
             Case{ "rows count from the bottom", { .maximizesRows = false }, plot.Bottom() - 60, plot.Bottom() - 40 },
             Case{ "or from the top", { .startsOnTop = true, .maximizesRows = false }, plot.top + 40, plot.top + 60 },
             Case{ "rows 2 to 4 fill the graph", {}, plot.Bottom() - third, plot.Bottom() },
             Case{ "inverted, the lowest is on top", { .invertsRows = true }, plot.top, plot.top + third },
         }) {
        Change([&](MEqualizerBase& model) {
            model.areas = c.layout;
            // The second area covers rows 3 and 4. The third is off, so its row 9 must not count,
            // or the maximized rows would be thinner than a third.
            model.areas.items = { { .lowest = 3, .highest = 2, .row = 2 }, { .row = 3, .height = 2 },
                { .isEnabled = false, .row = 9 } };
        });
        const MRect box = FindGraph<MAreasGraph>().GetAreaRectangle(items[0]);
        EXPECT_EQ(std::pair(box.top, box.Bottom()), std::pair(c.top, c.bottom)) << c.why;
        // The first area runs from 3 down to 2, so its left side must be at 2, which is 100 Hz.
        EXPECT_NEAR(box.left, GetTransform().ToPixelX(2), 0.5) << "the ends may be the wrong way round";
    }
}

TEST_F(Areas, StoredRowsAndHeightsAreClamped)
{
    MXMLElement stored;
    MXMLElement& item = stored.AddSubItem("Item");
    // The largest 32-bit integer: adding a height to it would overflow, so it has to be clamped on
    // reading, here to 16, and the negative height to 1.
    item.SetAttribute("Row", "2147483647");
    item.SetAttribute("Height", "-5");
    // Six digits carry no alpha, and the result must be the same as from FromRGB.
    item.SetAttribute("Color", "FF0000");
    FrequencyAreas areas;
    areas.Store(MXMLDocument::Load(stored));
    EXPECT_EQ(std::pair(areas.items[0].row, areas.items[0].height), std::pair(16, 1));
    EXPECT_EQ(areas.items[0].color, MColor::FromRGB(0xFF0000));
}

TEST_F(MLiveWindowTest, AreaSettings)
{
    // Two areas with default values give the window's list rows to show.
    effect.GetEqualizer().Change([](MEqualizerBase& model) { model.areas.items.resize(2); });
    ExpectStaysLive([&] { Click(Find("Areas")); }, Kind::Modal);
}
