/*
 * Starts a library as a VST 3 module, asks it for its factory and settles on the first class in
 * the audio effect category. The constructor does all the searching and leaves the record and its
 * index in members, from which Describe reads its facts and CreateComponent makes instances. The
 * order matters at both ends: the module's start call precedes the factory, and the factory is
 * released before the module's exit call.
 */
#include "tools/host/vst3/Factory.h"

#include "tools/host/plugin/Guarded.h"
#include "tools/host/plugin/PluginText.h"

namespace host::vst3 {

Factory::Factory(const SharedLibrary& library)
    : exitModule(library.Find<ModuleCall>("ExitDll"))
{
    // The start call is optional: only one that exists and returns zero stops the loading.
    const auto start = library.Find<ModuleCall>("InitDll");
    if (start && !start())
        throw std::runtime_error("The library refuses to start as a VST 3 module.");
    // The reference takes over the pointer without adding to its count. The entry is called
    // unchecked, so the library must satisfy IsIn.
    factory = Reference<FactoryTable>(library.Find<void* (*)()>("GetPluginFactory")());
    if (!factory)
        throw std::runtime_error("The library gives no VST 3 factory.");
    // The factory may keep this address, so the application object is declared before the factory
    // and is destroyed after it.
    if (const auto third = factory.Ask<Factory3Table>())
        third.Call(&Factory3Table::setHostContext, application.Address());

    const std::int32_t count = factory.Call(&FactoryTable::countClasses);
    // The counter is a member, so returning from the loop leaves it at the chosen class for the
    // later calls by index.
    for (; index < count; ++index) {
        Guarded<ClassInfo> info;
        // After a failed call, the record still holds an earlier class that didn't match, so it
        // can't be chosen by mistake.
        if (factory.Call(&FactoryTable::getClassInfo, index, info.Address()) == resultOk)
            chosen = info.Checked("a class record");
        if (ToText(chosen.category) == "Audio Module Class")
            return;
    }
    throw std::runtime_error("The library's VST 3 factory offers no audio effect.");
}

Factory::~Factory()
{
    // Members are destroyed only after this body, which would be too late for a call into the
    // factory. Release also clears the pointer, so the member's own destructor then does nothing.
    factory.Release();
    if (exitModule)
        exitModule();
}

std::vector<Plugin::Fact> Factory::Describe() const
{
    Guarded<FactoryInfo> info;
    factory.Call(&FactoryTable::getFactoryInfo, info.Address());
    const FactoryInfo& maker = info.Checked("the factory record");
    std::string id;
    for (const unsigned char byte : chosen.id) {
        // Each byte becomes two digits and a space: 0x1C gives 1 from the high half and C from the
        // low half. The last space is dropped below.
        constexpr char digits[] = "0123456789ABCDEF";
        id += { digits[byte >> 4], digits[byte & 15], ' ' };
    }
    id.pop_back();
    std::vector<Plugin::Fact> facts{ { "Name", ToText(chosen.name) }, { "Maker", ToText(maker.vendor) },
        { "Web, contact", ToText(maker.url) + ", " + ToText(maker.email) }, { "Class", id } };

    Guarded<ClassInfo2> more;
    // Older factories refuse this interface, and the version and category are then simply absent
    // from the facts.
    const auto second = factory.Ask<Factory2Table>();
    if (second && second.Call(&Factory2Table::getClassInfo2, index, more.Address()) == resultOk) {
        const ClassInfo2& detail = more.Checked("a class record");
        facts.emplace_back("Version", ToText(detail.version) + ", " + ToText(detail.sdkVersion));
        facts.emplace_back("Category", ToText(detail.subCategories));
    }
    Guarded<ClassInfoWide> wide;
    const auto third = factory.Ask<Factory3Table>();
    if (third && third.Call(&Factory3Table::getClassInfoWide, index, wide.Address()) == resultOk
        && ToText(wide.Checked("a class record").name) != ToText(chosen.name))
        throw std::runtime_error("The VST 3 plugin has another name in 16-bit text than in 8-bit text.");
    return facts;
}

Reference<ComponentTable> Factory::CreateComponent() const
{
    void* component = nullptr;
    const Result result
        = factory.Call(&FactoryTable::createInstance, chosen.id.data(), ComponentTable::id.data(), &component);
    if (result != resultOk || !component)
        throw std::runtime_error("The VST 3 factory makes no instance of its plugin.");
    return Reference<ComponentTable>(component);
}

} // namespace host::vst3
