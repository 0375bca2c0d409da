/*
 * Defines how a host finds out what a library contains and creates objects from it. The host reads
 * the class count, fetches the info for each index, and passes the chosen class id to
 * createInstance. Later versions of the factory extend the earlier ones, so a host asks for the
 * newest it knows and falls back. The info structures have fixed sizes with texts stored inline.
 */
#pragma once

#include "platform/FixedText.h"
#include "platform/vst3/FUnknown.h"

namespace Steinberg {

struct PFactoryInfo {
    enum Flags : std::int32_t { kUnicode = 16 };

    FixedText<char, 64> vendor;
    FixedText<char, 256> url;
    FixedText<char, 128> email;
    std::int32_t flags;
};
static_assert(sizeof(PFactoryInfo) == 452);

// The largest 32-bit signed number, used as a cardinality that sets no practical limit.
constexpr std::int32_t kManyInstances = 0x7FFFFFFF;

struct PClassInfo {
    Uid cid;
    std::int32_t cardinality;
    FixedText<char, 32> category;
    FixedText<char, 64> name;
};
// 16 bytes of id, 4 of cardinality and 32 + 64 of text.
static_assert(sizeof(PClassInfo) == 116);

// The extended class info, with 8-bit (PClassInfo2) or UTF-16 (PClassInfoW) texts.
template <typename Unit>
struct PClassInfoOf {
    Uid cid;
    std::int32_t cardinality;
    FixedText<char, 32> category;
    FixedText<Unit, 64> name;
    std::uint32_t classFlags;
    FixedText<char, 128> subCategories;
    FixedText<Unit, 64> vendor; // Empty: the factory's vendor applies.
    FixedText<Unit, 64> version;
    FixedText<Unit, 64> sdkVersion;
};
using PClassInfo2 = PClassInfoOf<char>;
using PClassInfoW = PClassInfoOf<char16_t>;
// Four texts change width between the two: 4 * 64 extra bytes make 440 into 696. The 8-bit
// category and subCategories stay the same.
static_assert(sizeof(PClassInfo2) == 440 && sizeof(PClassInfoW) == 696);

class IPluginFactory : public FUnknown {
public:
    using Extends = FUnknown;
    static constexpr Uid iid = MakeUid(0x7A4D811C, 0x52114A1F, 0xAED9D2EE, 0x0B43BF9F);

    virtual Result getFactoryInfo(PFactoryInfo& info) = 0;
    virtual std::int32_t countClasses() = 0;
    virtual Result getClassInfo(std::int32_t index, PClassInfo& info) = 0;
    // The first id picks the class, the second the interface wanted on the new object. The caller
    // has to release what it gets.
    virtual Result createInstance(const Uid& classId, const Uid& interfaceId, void** object) = 0;

protected:
    ~IPluginFactory() = default;
};

class IPluginFactory2 : public IPluginFactory {
public:
    using Extends = IPluginFactory;
    static constexpr Uid iid = MakeUid(0x0007B650, 0xF24B4C0B, 0xA464EDB9, 0xF00B2ABB);

    virtual Result getClassInfo2(std::int32_t index, PClassInfo2& info) = 0;

protected:
    ~IPluginFactory2() = default;
};

// Extends has to name the direct base, because FObject follows it step by step to answer for the
// older factories too. New functions belong in a further interface, as hosts rely on this vtable.
class IPluginFactory3 : public IPluginFactory2 {
public:
    using Extends = IPluginFactory2;
    static constexpr Uid iid = MakeUid(0x4555A2AB, 0xC1234E57, 0x9B122910, 0x36878931);

    virtual Result getClassInfoUnicode(std::int32_t index, PClassInfoW& info) = 0;
    virtual Result setHostContext(FUnknown* context) = 0;

protected:
    ~IPluginFactory3() = default;
};

} // namespace Steinberg
