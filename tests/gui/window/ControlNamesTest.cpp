/*
 * Checks the tables that translate enum items to names and back. One helper walks a whole table by
 * index, so that missing, shifted and repeated names show up. A second test covers names that
 * parsing doesn't accept, which give a default item or an exception, depending on the enum.
 */
#include "core/MException.h"
#include "gui/draw/MAlignment.h"
#include "gui/draw/MBitmapFill.h"
#include "gui/raster/MColorOp.h"
#include "gui/style/StyleNames.h"
#include "gui/text/ObjectLayoutNames.h"
#include "gui/window/MModalValue.h"
#include "tests/support/PrintText.h"
#include "values/descriptions/MLocale.h"
#include "values/descriptions/ThreadPriorityNames.h"

#include <gtest/gtest.h>

namespace {

// Count and last item are written down by hand in the calls, so a new enum item needs a change
// there as well.
template <typename E>
void ExpectTable(int count, E last, const char* lastName)
{
    EXPECT_EQ(GetEnumNames<E>().Count(), count);
    EXPECT_EQ(GetEnumName(last), lastName) << "items and names stand in the same order";
    // Parsing the name in upper case shows that case doesn't matter. Were a name at 2 repeated at
    // 5, a search from the front would answer 2 for 5.
    for (int item = 0; item < count; ++item)
        EXPECT_EQ(GetEnumNames<E>().Parse(GetEnumNames<E>().Get(item).ToUpper()), item) << "no name stands twice";
}

} // namespace

TEST(MEnumNames, KnowsEveryItem)
{
    ExpectTable(11, MAlignment::RightBottom, "right,bottom");
    ExpectTable(5, MBitmapFill::None, "None");
    ExpectTable(4, MCaptionType::Large, "large");
    ExpectTable(3, MCheckBoxState::Grayed, "grayed");
    ExpectTable(17, MColorOp::AddAndOverflow, "AddAndOverflow");
    ExpectTable(22, MControlType::MenuBar, "menubar");
    ExpectTable(3, MHorizontalObjectLayout::Right, "Right");
    ExpectTable(27, MLayoutSpace::WindowBorderSizeY, "windowbordersizey");
    ExpectTable(142, MLocale::Language::Nynorsk, "Nynorsk");
    ExpectTable(241, MLocale::Country::Zimbabwe, "Zimbabwe");
    ExpectTable(5, MModalValue::No, "no");
    ExpectTable(5, MStdBitmap::Exclamation, "exclamation");
    ExpectTable(8, MStdColor::Shortcut, "shortcut");
    ExpectTable(14, MStdCursor::Hollow, "hollow");
    ExpectTable(8, MStdFont::Large4, "large4");
    ExpectTable(53, MStdIcon::ControlName, "controlname");
    ExpectTable(7, MThreadPriority::Critical, "Critical");
    ExpectTable(3, MVerticalObjectLayout::Bottom, "Bottom");
}

TEST(MEnumNames, AnswersUnknownNames)
{
    EXPECT_EQ(ParseEnumName<MStdFont>("huge"), MStdFont::Normal);
    // The table does hold this name, as the last of 53, but ParseEnumName answers with another
    // item.
    EXPECT_EQ(ParseEnumName<MStdIcon>("controlname"), MStdIcon::Left) << "can be shown, but not chosen";
    EXPECT_EQ(ParseEnumName<MColorOp>(""), MColorOp::Alphablend);
    EXPECT_EQ(ParseEnumName<MAlignment>(""), MAlignment::Center);
    try {
        // The horizontal part has to come first, as in "right,bottom".
        ParseEnumName<MAlignment>("top,left");
        ADD_FAILURE() << "a wrong alignment has to be reported";
    } catch (const MException& exception) {
        EXPECT_EQ(exception.GetMessage(), "Invalid MAlignment identifier to parse (top,left).");
    }
}
