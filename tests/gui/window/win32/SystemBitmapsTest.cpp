/*
 * Converts system bitmaps and icons to MBitmap and checks how alpha is read.
 */
#include "gui/window/win32/SystemBitmaps.h"

#include "gui/window/win32/MWin32Cursor.h"

#include <gtest/gtest.h>

TEST(SystemBitmaps, AreOpaqueUnlessTheyHaveAnyAlpha)
{
    for (const std::uint32_t second : { 0x00445566u, 0x80445566u }) {
        const std::uint32_t pixels[] = { 0x00112233, second };
        const MBitmap read = FromSystemBitmap(MSysBitmap(CreateBitmap(1, 2, 1, 32, pixels)).get());
        ASSERT_EQ(read.GetHeight(), 2);
        // With 0x80 in the second pixel the alpha counts, and the first stays transparent. With no
        // alpha anywhere the bitmap is taken as opaque, and the first gets 0xFF.
        EXPECT_EQ(read.At(0, 0).ToARGB(), second >> 24 ? 0x00112233 : 0xFF112233);
    }
    EXPECT_TRUE(FromSystemBitmap(nullptr).IsEmpty());
    EXPECT_TRUE(FromIcon(nullptr).IsEmpty());
}

TEST(SystemBitmaps, GiveACursorBackAsItIsShown)
{
    MCursor cursor = { MBitmap({ 20, 3 }), { 4, 2 }, 50 };
    // Alpha 0x32 is 50 and comes back opaque; 0x31 is 49 and vanishes.
    cursor.image.At(17, 1) = MColor::FromARGB(0x32FF8000);
    cursor.image.At(18, 1) = MColor::FromARGB(0x31FF8000);
    const MWin32Cursor made(cursor);
    made.Show();

    const MBitmap shown = FromIcon(GetCursor());
    ASSERT_EQ(shown.GetWidth(), 20);
    EXPECT_EQ(shown.At(17, 1).ToARGB(), 0xFFFF8000);
    EXPECT_EQ(shown.At(18, 1).alpha, 0);
}
