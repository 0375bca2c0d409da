#include "platform/os/win32/ReparsePoint.h"

#include <gtest/gtest.h>

// A folder that isn't taken for a link is emptied when the folder around it is deleted.
TEST(ReparsePoint, IsALinkUnlessItsTagSaysOtherwise)
{
    const auto isLink = [](DWORD tag) {
        WIN32_FIND_DATAW found = {};
        found.dwFileAttributes = FILE_ATTRIBUTE_DIRECTORY | FILE_ATTRIBUTE_REPARSE_POINT;
        found.dwReserved0 = tag;
        return IsLink(found);
    };
    EXPECT_TRUE(isLink(IO_REPARSE_TAG_MOUNT_POINT));
    EXPECT_TRUE(isLink(0)) << "a Unix link as Wine reports it";
    EXPECT_FALSE(isLink(0x9000001A)) << "a folder that is kept in a cloud";
}
