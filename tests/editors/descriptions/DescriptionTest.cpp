#include "editors/descriptions/InstallControlCreators.h"

#include "editors/shapes/MVector2DEditor.h"
#include "editors/shapes/color/MColorEditor.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "editors/shapes/generator/MSignalGeneratorEditor.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MRepeaterButton.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MSplitter.h"
#include "gui/controls/MStaticMultiLine.h"
#include "gui/controls/MZoomer.h"
#include "gui/dialogs/files/MFileSelector.h"
#include "gui/edits/MComboEdit.h"
#include "gui/edits/MMultiLineEdit.h"
#include "gui/graphs/MGraphEditor.h"
#include "gui/lists/MListBox.h"
#include "gui/lists/MMenuBar.h"
#include "gui/lists/MTabSet.h"
#include "gui/lists/MTreeControl.h"
#include "gui/values/MKnob.h"
#include "gui/values/MProgressBar.h"
#include "gui/values/MRotator.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutCorner.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/gui/MWindowTest.h"
#include "values/MValueNumber.h"

namespace {

class Description : public MWindowTest {
protected:
    Description()
        : MWindowTest(LoadBuiltInStyle())
    {
        GetSystem().workAreas = { { 0, 0, 3840, 2160 } };
        MCaptionPanel::Install(GetWindows());
        InstallControlCreators(GetWindows());
    }

    static MXMLElement Parse(const std::string& text)
    {
        MXMLElement description;
        MMemoryStream stream(MData::Refer(text.data(), int(text.size())));
        MXMLParser::ParseStream(description, stream);
        return description;
    }
    static void Load(MControl& control, const std::string& text) { control.LoadFromXml(Parse(text)); }

    const MTestUserData user;
    MWindow window;
};

constexpr const char* everyKind = R"(<window caption="Everything">
    <occupyborder x1="5" y1="6" x2="7"/>
    <top><menubar><item text="File"><item text="Open" id="1"/></item><item text="Quit"/></menubar></top>
    <bottom><BUTTON text="Go" enabled="0"/><repeaterbutton icon="up"/><checkbox text="On" check="1"/></bottom>
    <left><scrollbar/></left>
    <right><zoomer/></right>
    <grid columns="4">
        <static text="Plain" hspan="2"/> <multilinestatic text="Wrapped"/> <control/>
        <edit text="One"/> <comboedit text="Two"/> <multilineedit text="Three"/>
        <tabset><items><item text="Tab"/></items></tabset>
        <listbox><item text="Row"/></listbox> <treecontrol><item text="Root"/></treecontrol>
        <progressbar/> <switcher><value type="int" min="0" max="9" value="3"/></switcher>
        <tracker><value type="INT" min="0" max="9" value="3"/></tracker> <rotator/> <knob/> <colorselectbutton/>
        <panel caption="Corner"><corner><button target="left" text="Left"/></corner></panel>
        <container><overlay><grapheditor/></overlay></container>
        <splitter columns="2"><directorytree/><filelistbox/></splitter>
        <container><vertical><vector2deditor/></vertical></container>
    </grid>
    <horizontal><coloreditor/><fileselector/><signalgeneratoreditor/></horizontal>
</window>)";

void BuildEveryKind(MControl& window)
{
    const auto text = [](const char* shown) { return MContentData::FromItemText(shown); };
    const auto three = [] { return std::make_unique<MValueNumber<int>>(3, 0, 9); };

    window.SetCaption("Everything");
    window.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .left = 5, .top = 6, .right = 7, .bottom = 6 });
    auto& bar = window.AddLayout<MLayoutTop>().Add<MMenuBar>();
    bar.AddMenu(text("File")).AddItem("Open", {}, 1);
    bar.AddItem(text("Quit"));
    MLayout& buttons = window.AddLayout<MLayoutBottom>();
    buttons.Add<MButton>("", text("Go")).SetEnabled(false);
    buttons.Add<MRepeaterButton>("", MStdIcon::Up);
    buttons.Add<MCheckBox>("", text("On")).SetState(MCheckBoxState::On);
    window.AddLayout<MLayoutLeft>().Add<MScrollBar>();
    window.AddLayout<MLayoutRight>().Add<MZoomer>();

    auto& grid = window.AddLayout<MLayoutGrid>(4);
    MControl& label = grid.Add<MStatic>("", text("Plain"));
    grid.SetHorizontalSpan(label, 2);
    label.layout.ratio.x = 0; // in a description, neither labels nor progress bars stretch
    grid.Add<MStaticMultiLine>("", MContentData::FromText("Wrapped"));
    grid.Add<MControl>();
    grid.Add<MEdit>("", "One", MEditOptions{ .keyboardButton = true });
    grid.Add<MComboEdit>("", "Two");
    grid.Add<MMultiLineEdit>("", "Three");
    grid.Add<MTabSet>().AddTab(text("Tab"), nullptr);
    grid.Add<MListBox>().AddNewItem(MContentData::FromItemText("Row"));
    grid.Add<MTreeControl>().ResetRoot("Root");
    grid.Add<MProgressBar>().layout.ratio.y = 0;
    grid.Add<MSwitcher>("", three());
    grid.Add<MTracker>("", three());
    grid.Add<MRotator>();
    grid.Add<MKnob>();
    grid.Add<MColorSelectButton>();
    grid.Add<MPanel>("", MString("Corner")).AddLayout<MLayoutCorner>().left.Add<MButton>("", text("Left"));
    grid.Add<MPanel>().AddLayout<MLayoutSwitch>().Add<MGraphEditor>();
    auto& splitter = grid.Add<MSplitter>();
    splitter.SetGridSize(2, 1);
    splitter.SetCell(0, 0, &splitter.Add<MDirectoryTreeControl>());
    splitter.SetCell(1, 0, &splitter.Add<MFileListBox>());
    grid.Add<MPanel>().AddLayout<MLayoutVertical>().Add<MVector2DEditor>();

    MLayout& editors = window.AddLayout<MLayoutHorizontal>();
    editors.Add<MColorEditor>();
    editors.Add<MFileSelector>();
    editors.Add<MSignalGeneratorEditor>();
}

// Each control's class, place and pixels.
void ExpectAlike(const MControl& a, const MControl& b, const MBitmap& pictureA, const MBitmap& pictureB)
{
    SCOPED_TRACE(typeid(b).name());
    ASSERT_STREQ(typeid(a).name(), typeid(b).name());
    ASSERT_EQ(a.GetSubcontrols().size(), b.GetSubcontrols().size());
    for (std::size_t i = 0; i < a.GetSubcontrols().size(); ++i)
        ASSERT_NO_FATAL_FAILURE(ExpectAlike(*a.GetSubcontrols()[i], *b.GetSubcontrols()[i], pictureA, pictureB));
    ASSERT_EQ(a.GetRectangleInWindow(), b.GetRectangleInWindow());
    const MRect area = a.GetRectangleInWindow().Intersected(pictureA.GetRect()).Intersected(pictureB.GetRect());
    for (int y = area.top; y <= area.Bottom(); ++y)
        for (int x = area.left; x <= area.Right(); ++x)
            ASSERT_TRUE(pictureA.At(x, y) == pictureB.At(x, y)) << x << ", " << y;
}

TEST_F(Description, OfEveryKindEqualsTheWindowBuiltInCode)
{
    MWindow built;
    BuildEveryKind(built);
    Load(window, everyKind);
    window.GetTopLevel().Redraw();
    built.GetTopLevel().Redraw();
    ExpectAlike(window, built, window.GetTopLevel().PaintToBitmap(), built.GetTopLevel().PaintToBitmap());
}

TEST_F(Description, HandsControlsToTheNewestLayout)
{
    Load(window, R"(<w><top><button id="outer"/><left/><button id="inner"/><edit id="client" clientlayout="1"/></top>
        <button id="free"/><unknown><button id="skipped"/></unknown></w>)");
    EXPECT_EQ(window.GetLayouts().at(0)->GetControls(), std::vector{ window.FindControl("outer") });
    EXPECT_EQ(window.GetLayouts().at(1)->GetControls(), std::vector{ window.FindControl("inner") });
    EXPECT_EQ(window.GetClientControl(), window.FindControl("client"));
    EXPECT_NE(window.FindControl("free"), nullptr);
    EXPECT_EQ(window.FindControl("skipped"), nullptr);
}

TEST_F(Description, IsBounded)
{
    std::string deep, wide;
    for (int level = 0; level < 900; ++level)
        deep = "<panel>" + deep + "</panel>";
    for (int count = 0; count < 5000; ++count)
        wide += "<fileselector/>";
    for (const std::string& hostile : { deep, wide })
        EXPECT_THROW(Load(window, "<w>" + hostile + "</w>"), MException);

    std::string nested;
    for (int level = 0; level < 30; ++level)
        nested = "<vertical><container>" + nested + "</container></vertical>";
    Load(window, "<w>" + nested + "</w>"); // takes no time, unless a pass asks each level twice
    Load(window, R"(<w><grid rows="2000000000" layoutspace="2000000000"><listbox itemheight="2000000000"
        minvisiblerows="2000000000" layoutborderx="2000000000"/><splitter columns="99999" rows="99999"/></grid></w>)");
    window.GetTopLevel().Redraw();
}

TEST_F(Description, NamesNoStateFileInAnotherFolder)
{
    GetWindows().stateFolder = "/states";
    Load(window, R"(<w id="../..\C:/elsewhere"/>)");
    EXPECT_EQ(window.GetTopLevel().GetStateFilePath(), "/states/.._.._C__elsewhere.winstate");
    GetWindows().stateFolder = {};
}

TEST_F(Description, KeepsWhatWasBuiltBeforeAnError)
{
    EXPECT_THROW(
        Load(window, R"(<w><top><knob id="first"><value/></knob><button id="second"/></top></w>)"), MException);
    EXPECT_NE(window.FindControl("first"), nullptr);
    EXPECT_EQ(window.FindControl("second"), nullptr);
    Open(window);
}

TEST_F(Description, LeavesAUsableWindowWhenMemoryRunsOut)
{
    const MXMLElement description = Parse(R"(<w><grid columns="2">
        <menubar><item text="File"><item text="Open"/></item><item text="Quit"/></menubar>
        <splitter columns="2"><listbox><item text="a"/></listbox><knob><value type="int"/></knob></splitter>
        <tabset><items><item text="b"/></items></tabset><zoomer/></grid></w>)");
    const auto outerHook = std::exchange(traceHook, [](const MString&) {});
    bool struck = true;
    for (long allocation = 1; struck; ++allocation) {
        MWindow half;
        {
            const MMemoryShortage shortage(allocation, MMemoryShortage::Kind::Once);
            MGuard("", [&] { half.LoadFromXml(description); });
            struck = shortage.HasStruck();
        }
        half.GetTopLevel().Redraw();
        ASSERT_EQ(GetWindows().GetWindows().size(), 2u) << "a window was left behind at " << allocation;
    }
    traceHook = outerHook;
}

} // namespace
