#pragma once

#include <array>
#include <cstdint>

namespace Steinberg {

enum Result : std::int32_t {
    kResultOk = 0,
    kResultTrue = 0,
    kResultFalse = 1,
    kNotImplemented = static_cast<std::int32_t>(0x80004001),
    kNoInterface = static_cast<std::int32_t>(0x80004002),
    kInternalError = static_cast<std::int32_t>(0x80004005),
    kInvalidArgument = static_cast<std::int32_t>(0x80070057),
};

// The identifier of an interface or class. Projects refer to classes by these bytes.
struct Uid {
    std::array<std::uint8_t, 16> bytes;

    friend constexpr bool operator==(const Uid&, const Uid&) = default;
};

// Builds an identifier in COM's GUID layout: `a` as a little-endian 32-bit number, `b` as two 16-bit ones, and `c` and
// `d` byte by byte.
constexpr Uid MakeUid(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d)
{
    const auto byte = [](std::uint32_t word, int index) { return static_cast<std::uint8_t>(word >> (8 * index)); };
    return { { byte(a, 0), byte(a, 1), byte(a, 2), byte(a, 3), byte(b, 2), byte(b, 3), byte(b, 0), byte(b, 1),
        byte(c, 3), byte(c, 2), byte(c, 1), byte(c, 0), byte(d, 3), byte(d, 2), byte(d, 1), byte(d, 0) } };
}

// The root of all interfaces. An interface is an abstract class whose functions stand in vtable order: never reorder
// them, and never add a virtual function, least of all a destructor.
class FUnknown {
public:
    static constexpr Uid iid = MakeUid(0x00000000, 0x00000000, 0xC0000000, 0x00000046);

    virtual Result queryInterface(const Uid& id, void** object) = 0;
    virtual std::uint32_t addRef() = 0;
    virtual std::uint32_t release() = 0;

protected:
    ~FUnknown() = default;
};

} // namespace Steinberg
