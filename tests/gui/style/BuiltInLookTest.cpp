/*
 * Loads the built-in style, changes attributes of its definition and judges the painted result by
 * samples. It looks for pictures that can't be found, for controls too small for their text and
 * icons at different scales, and for main colours that make values hard to see or tint the wrong
 * place. A changed attribute takes effect through LoadDefinition, so that call comes before
 * painting.
 */
#include "gui/style/ScaledPictures.h"
#include "gui/style/definition/MStyleSource.h"
#include "tests/gui/style/MEditedStyle.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

// A definition forgives much: a misspelt picture, or one whose corners don't fit, is simply not there.
namespace {

using enum MControlType;

bool ShowsSomething(const MBitmap& bitmap)
{
    return std::ranges::any_of(bitmap.GetPixels(), [](MColor color) { return color != MColor{}; });
}

// Walks the tree of elements and asks the resource table directly, because the style itself
// wouldn't complain. Attributes beginning with "icon" count as picture names below the root only.
void ExpectPicturesExist(const MXMLElement& element, const MResourceTable& resources)
{
    for (const MAttribute& attribute : element.GetAttributes())
        if (attribute.name == "id" || (element.GetParent() && attribute.name.Mid(0, 4) == "icon")) {
            EXPECT_TRUE(resources.Has(attribute.value)) << testing::PrintToString(attribute.value);
        }
    for (const MXMLElement& child : element)
        ExpectPicturesExist(child, resources);
}

// Undoes the display gamma, approximated by the power 2.2, before weighting the channels. The
// weights add up to 1, so white gives 1 and black 0.
double GetRelativeLuminance(MColor color)
{
    const auto linear = [](int channel) { return std::pow(channel / 255.0, 2.2); };
    return 0.2126 * linear(color.red) + 0.7152 * linear(color.green) + 0.0722 * linear(color.blue);
}

} // namespace

TEST(BuiltInLook, HasEveryPicture)
{
    MEditedStyle style;
    ExpectPicturesExist(style.GetRoot(), style.GetResources());
    for (int i = 0; i <= int(MStdIcon::Phone); ++i)
        EXPECT_TRUE(ShowsSomething(style.GetIcon(MStdIcon(i)))) << i;
    for (int i = 0; i <= int(MStdBitmap::Exclamation); ++i)
        EXPECT_TRUE(ShowsSomething(style.GetBitmap(MStdBitmap(i)))) << i;
    // Stops before Hollow, while the loops above include their last value. The pixel at the hot
    // spot must be at least as opaque as the cursor demands.
    for (int i = 0; i < int(MStdCursor::Hollow); ++i) {
        const MCursor& cursor = style.GetCursor(MStdCursor(i));
        EXPECT_GE(cursor.image.At(cursor.hotSpot.x, cursor.hotSpot.y).alpha, cursor.minimalAlpha) << i;
    }
    EXPECT_EQ(LoadBuiltInPicture("eqeqpoint5", style).GetSize(), (MSize{ 21, 21 }));
}

TEST(BuiltInLook, ControlsShowAndHoldTheirContentAtEverySize)
{
    MEditedStyle style;
    // Includes pairs with unequal scales, where the icon must still come out square. The first
    // entry names the type for the rest.
    for (const auto& [x, y] : { std::pair("0.8", "0.8"), { "1", "1" }, { "1.3", "1.3" }, { "1.5", "1.5" },
             { "1.6", "1.6" }, { "1.75", "1.75" }, { "2", "2" }, { "2", "0.8" }, { "1", "2" } }) {
        SCOPED_TRACE(std::string(x) + " by " + y);
        style.GetRoot().SetAttribute("ResizeX", x);
        style.GetRoot().SetAttribute("ResizeY", y);
        style.LoadDefinition();
        for (const MControlType type : { Panel, Control, Button, CheckBox, Tracker, Rotator, Knob, HorizontalScrollBar,
                 VerticalScrollBar, Edit, Switcher, ProgressBar, ListBox, TreeControl, TabSet, Menu })
            EXPECT_TRUE(ShowsSomething(style.Paint({ .type = type, .size = style.GetDefaultControlSize(type) })))
                << int(type);

        const MSize icon = style.GetIcon(MStdIcon::OK).GetSize();
        EXPECT_EQ(icon.width, icon.height);
        EXPECT_GE(style.GetMetric(MLayoutSpace::MaximalIconSizeX), icon.width);
        // A row must hold the taller of text and icon, since either may win at a given scale.
        const int line = std::max(style.GetFont(MStdFont::Normal).GetLineHeight(), icon.height);
        const MControlLook button{ .type = Button, .size = style.GetDefaultControlSize(Button) };
        EXPECT_GE(style.GetClientRectangles(button).inner.height, line);
        EXPECT_GE(style.GetMetric(MLayoutSpace::ListBoxItemHeight), line);
        EXPECT_GE(style.GetDefaultControlSize(Knob).height, 2 * style.GetFont(MStdFont::Normal).GetLineHeight());
    }
}

TEST(BuiltInLook, ValuesAndTheirTextsStandOutWithAnyMainColor)
{
    MEditedStyle style;
    for (const char* color : { "F9A002", "0000FF", "FF0000", "FFFF00", "000000", "FFFFFF", "00FF0000" }) {
        for (const char* name : { "maincolor0", "maincolor1", "maincolor2", "maincolor3" })
            style.GetRoot().SetAttribute(name, color);
        style.LoadDefinition();
        // The range ends at the middle of 100 pixels, so x = 25 lies on the bar and x = 75 beside
        // it.
        const MBitmap tracker = style.Paint({ .type = Tracker, .size = { 100, 20 }, .range = { .end = 0.5 } });
        const MColor bar = tracker.At(25, 10);
        // Black and white have no saturation of their own, so with them the bar must get its
        // colour from elsewhere to pass.
        EXPECT_GT(bar.ToHSV().saturation - tracker.At(75, 10).ToHSV().saturation, 80) << color;
        const MBitmap box = style.Paint({ .type = CheckBox, .size = { 40, 16 }, .check = { MCheckBoxState::On } });
        // The usual contrast ratio of two luminances, with the text as the darker one. Under black
        // text the ground needs a luminance above 0.05 * 4.5 - 0.05 = 0.175.
        for (const MColor ground : { bar, box.At(5, 4) })
            EXPECT_GT(
                (GetRelativeLuminance(ground) + 0.05) / (GetRelativeLuminance(style.GetColor(MStdColor::Text)) + 0.05),
                4.5)
                << color;
    }
}

TEST(BuiltInLook, EachMainColorTintsWhatItsLabelSays)
{
    // Starts from a fresh style on each call, so that no tint carries over; -1 leaves the main
    // colours as they are. The samples are ordered like the colours' indices: panel, title, list,
    // tracker bar.
    const auto paint = [](int blueColor) {
        MEditedStyle style;
        if (blueColor >= 0)
            style.GetRoot().SetAttribute(MStyleSource::GetTintColorName(blueColor), "0000FFFF");
        style.LoadDefinition();
        const MControlLook panel{ .type = Panel, .caption = MCaptionType::Small, .size = { 100, 60 } };
        const MControlLook tracker{ .type = Tracker, .size = { 100, 20 }, .range = { .end = 0.5 } };
        const MControlLook list{ .type = ListBox, .size = { 100, 60 } };
        return std::array{ style.Paint(panel).At(50, 40), style.Paint(panel).At(50, 10), style.Paint(list).At(50, 30),
            style.Paint(tracker).At(25, 10) };
    };
    const std::array byDefault = paint(-1);
    for (int chosen = 0; chosen < std::ssize(byDefault); ++chosen)
        for (int place = 0; place < std::ssize(byDefault); ++place) {
            const MColor color = paint(chosen)[place];
            // The title lies on its panel.
            const bool isTinted = place == chosen || (place == 1 && chosen == 0);
            // The channels are widened to int before the subtraction, so a reddish pixel gives a
            // negative number and not a large one.
            EXPECT_EQ(color.blue - color.red > 40, isTinted) << chosen << " at " << place;
            // Places that should keep their colour are compared exactly, which also catches a tint
            // too weak for the limit of 40.
            EXPECT_TRUE(isTinted || color == byDefault[place]) << chosen << " at " << place;
        }
}
