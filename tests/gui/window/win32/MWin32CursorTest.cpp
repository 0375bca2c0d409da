/*
 * Shows a cursor made from a bitmap and reads it back from the system.
 */
#include "gui/gdi/win32/SystemBitmaps.h"

#include "gui/window/win32/MWin32Cursor.h"

#include <gtest/gtest.h>

TEST(Win32Cursor, LooksLikeItsPicture)
{
    MCursor cursor = { MBitmap({ 20, 3 }), { 4, 2 }, 50 };
    // Alphas 0x32 and 0x31 are 50 and 49, so only the first reaches 50.
    cursor.image.At(17, 1) = MColor::FromARGB(0x32FF8000);
    cursor.image.At(18, 1) = MColor::FromARGB(0x31FF8000);
    const MWin32Cursor made(cursor);
    made.Show();

    const MBitmap shown = FromIcon(GetCursor());
    ASSERT_EQ(shown.GetWidth(), 20);
    EXPECT_EQ(shown.At(17, 1).ToARGB(), 0xFFFF8000);
    EXPECT_EQ(shown.At(18, 1).alpha, 0);
}
