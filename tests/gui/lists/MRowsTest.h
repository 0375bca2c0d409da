#pragma once

#include "gui/controls/MScrollBar.h"
#include "gui/lists/MRowsControl.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "tests/support/gui/MEventSpy.h"
#include "tests/support/gui/MWindowTest.h"

#include <cstring>

// A fixture whose style has no borders, so that a control is exactly as large as the room for its rows, which are 20
// pixels high.
class MRowsTest : public MWindowTest {
protected:
    MRowsTest()
    {
        GetFlatStyle().border = {};
        GetFlatStyle().base.types[MControlType::VerticalScrollBar].defaultSize = { 20, 20 };
        window.SetCaptionType(MCaptionType::None);
    }

    void OpenWithHeight(int height)
    {
        Open(window);
        window.SetSize({ 224, height }); // 200 beside the scroll bar
        Settle();
    }

    static Spot At(const MRowsControl& control, int row) { return { control, control.GetItemRectangle(row).Center() }; }

    static MXMLElement Parse(const char* text)
    {
        MXMLElement element;
        MMemoryStream stream(MData::Refer(text, static_cast<int>(std::strlen(text))));
        EXPECT_TRUE(MXMLParser::ParseStream(element, stream));
        return element;
    }

    MWindow window;
};
