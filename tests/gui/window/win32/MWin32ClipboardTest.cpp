/*
 * Checks the clipboard wrapper against the real system clipboard: the wrapper writes through the
 * fixture's message-only window, while Put places raw bytes without any owner window.
 */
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
    // The system takes over a movable block once SetClipboardData succeeds, so nothing frees it
    // here.
    const HGLOBAL block = GlobalAlloc(GMEM_MOVEABLE, bytes.size());
    std::memcpy(GlobalLock(block), bytes.data(), bytes.size());
    GlobalUnlock(block);
    ASSERT_TRUE(OpenClipboard(nullptr) && EmptyClipboard() && SetClipboardData(format, block) && CloseClipboard());
}

class Clipboard : public testing::Test {
protected:
    ~Clipboard() override { DestroyWindow(owner); }

    const std::atomic<HWND> owner
        = CreateWindowExW(0, L"STATIC", L"", 0, 0, 0, 0, 0, HWND_MESSAGE, nullptr, nullptr, nullptr);
    MWin32Clipboard clipboard{ owner };
};

} // namespace

TEST_F(Clipboard, HoldsOneThingAtATime)
{
    clipboard.SetText(u"Gain \u00B1 3 dB");
    // Empty data must leave the earlier text in place, and reading it back must throw.
    clipboard.SetData("EqBand", {});
    EXPECT_EQ(clipboard.GetText(), MString(u"Gain \u00B1 3 dB"));
    EXPECT_EQ(GetClipboardOwner(), owner) << "without one, Windows refuses the contents";
    EXPECT_THROW(clipboard.GetData("EqBand"), MException);

    clipboard.SetDocument("EqBand", MXMLElement("band"));
    EXPECT_TRUE(IsClipboardFormatAvailable(RegisterClipboardFormatW(L"EqBand")));
    EXPECT_EQ(clipboard.GetDocument("EqBand").GetName(), "band");
    EXPECT_THROW(clipboard.GetText(), MException);
    // CloseClipboard fails if this thread doesn't have the clipboard open, so FALSE shows that the
    // throwing reads closed it.
    EXPECT_FALSE(CloseClipboard()) << "a failure has left it open";
}

TEST_F(Clipboard, ReadsTheTextsOfOtherPrograms)
{
    using namespace std::string_view_literals;
    Put(CF_TEXT, "narrow\0"sv);
    EXPECT_EQ(clipboard.GetText(), "narrow");
    // In UTF-16 these eight bytes are "a", a terminator, "b" and another terminator; reading must
    // stop at the first.
    Put(CF_UNICODETEXT, "a\0\0\0b\0\0\0"sv);
    EXPECT_EQ(clipboard.GetText(), "a");
}
