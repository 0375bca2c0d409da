/*
 * Checks that names and numbers of the loopback address and of this machine lead to each other, as
 * far as the machine can resolve them.
 */
#include "io/network/MNetAddress.h"

#include "core/MException.h"
#include "tests/io/Support.h"

TEST(MNetAddress, FindsThisMachineByNameAndByNumber)
{
    const MNetAddress loopback = MNetAddress::FromNumber(0x7F000001);
    EXPECT_EQ(loopback.ToDotted(), "127.0.0.1");
    // A bare machine may know no names, not even its own.
    if (!loopback.hostName.IsEmpty()) {
        EXPECT_NE(MNetAddress::FromName(loopback.hostName).number, 0u);
    }
    std::string own;
    ASSERT_FALSE(MSystemSocket::GetLocalHostName(own));
    ASSERT_FALSE(own.empty());
    std::string official;
    // Resolve returns nonzero when it fails. A machine that can't resolve its own name is
    // accepted, but FromLocalHost must then throw.
    if (MIPv4Address number = 0; MSystemSocket::Resolve(own, number, &official)) {
        EXPECT_THROW(MNetAddress::FromLocalHost(), MException);
    } else {
        EXPECT_EQ(MNetAddress::FromLocalHost().hostName, MString::FromCStringCopy(official));
        EXPECT_NE(official, "");
    }
}
