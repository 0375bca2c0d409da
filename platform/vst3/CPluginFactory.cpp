/*
 * Describes the classes of a plugin module to a VST 3 host and creates their objects. One table
 * feeds all three kinds of class information: PClassInfo2 is what it stores, and the other two are
 * put together from that at each call. Descriptions go by index, creation by class id.
 */
#include "platform/vst3/CPluginFactory.h"

#include <algorithm>

namespace Steinberg {

CPluginFactory::CPluginFactory(const PFactoryInfo& info)
    : factoryInfo(info)
{
    // Added to the caller's flags, as getClassInfoUnicode is there to be used.
    factoryInfo.flags |= PFactoryInfo::kUnicode;
}

Result CPluginFactory::getFactoryInfo(PFactoryInfo& info)
{
    info = factoryInfo;
    return kResultOk;
}

Result CPluginFactory::getClassInfo(std::int32_t index, PClassInfo& info)
{
    if (!Has(index))
        return kInvalidArgument;
    const PClassInfo2& known = classes[index].info;
    info = { known.cid, known.cardinality, known.category, known.name };
    return kResultOk;
}

Result CPluginFactory::getClassInfo2(std::int32_t index, PClassInfo2& info)
{
    if (!Has(index))
        return kInvalidArgument;
    info = classes[index].info;
    return kResultOk;
}

Result CPluginFactory::getClassInfoUnicode(std::int32_t index, PClassInfoW& info)
{
    if (!Has(index))
        return kInvalidArgument;
    const PClassInfo2& known = classes[index].info;
    const auto widen = [](const FixedText<char, 64>& text) {
        FixedText<char16_t, 64> wide{};
        // Each char becomes one 16-bit unit without any decoding, so the texts in the table have
        // to be ASCII.
        std::ranges::copy(text.View(), wide.units);
        return wide;
    };
    info = { known.cid, known.cardinality, known.category, widen(known.name), known.classFlags, known.subCategories,
        widen(known.vendor), widen(known.version), widen(known.sdkVersion) };
    return kResultOk;
}

Result CPluginFactory::createInstance(const Uid& classId, const Uid& interfaceId, void** object)
{
    if (!object)
        return kInvalidArgument;
    *object = nullptr;
    const auto known = std::ranges::find(classes, classId, [](const Class& known) { return known.info.cid; });
    FUnknown* created = known == classes.end() ? nullptr : known->create();
    if (!created)
        return kNoInterface;
    const Result result = created->queryInterface(interfaceId, object);
    // Gives up the reference that came from create. After a successful query the host's own
    // reference keeps the object alive; after a failed one this call ends it.
    created->release();
    return result;
}

} // namespace Steinberg
