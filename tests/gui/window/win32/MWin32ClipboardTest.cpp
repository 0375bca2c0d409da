#include "gui/window/win32/MWin32Clipboard.h"

#include "core/MException.h"
#include "io/xml/MXMLElement.h"
#include "platform/os/win32/WindowsHeader.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

#include <cstring>

namespace {

// As another program would.
void Put(UINT format, std::string_view bytes)
{
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE, bytes.size());
    std::memcpy(GlobalLock(block), bytes.data(), bytes.size());
    GlobalUnlock(block);
    ASSERT_TRUE(OpenClipboard(nullptr) && EmptyClipboard() && SetClipboardData(format, block) && CloseClipboard());
}

} // namespace

TEST(MWin32Clipboard, HoldsOneThingAtATime)
{
    MWin32Clipboard clipboard;
    clipboard.SetText(u"Gain \u00B1 3 dB");
    clipboard.SetData("EqBand", {});
    EXPECT_EQ(clipboard.GetText(), MString(u"Gain \u00B1 3 dB"));
    EXPECT_THROW(clipboard.GetData("EqBand"), MException);

    clipboard.SetDocument("EqBand", MXMLElement("band"));
    EXPECT_TRUE(IsClipboardFormatAvailable(RegisterClipboardFormatW(L"EqBand")));
    EXPECT_EQ(clipboard.GetDocument("EqBand").GetName(), "band");
    EXPECT_THROW(clipboard.GetText(), MException);
    EXPECT_FALSE(CloseClipboard()) << "a failure has left it open";
}

TEST(MWin32Clipboard, ReadsTheTextsOfOtherPrograms)
{
    using namespace std::string_view_literals;
    Put(CF_TEXT, "narrow\0"sv);
    EXPECT_EQ(MWin32Clipboard().GetText(), "narrow");
    Put(CF_UNICODETEXT, "a\0\0\0b\0\0\0"sv);
    EXPECT_EQ(MWin32Clipboard().GetText(), "a");
}
