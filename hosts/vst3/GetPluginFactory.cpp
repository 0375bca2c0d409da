/*
 * Gives VST 3 hosts the factory that describes the plugin and creates its instances.
 * GetPluginFactory builds it on the first call through CreateFactory, which registers
 * CreateVst3Instance as the function behind the class id.
 */
#include "core/MGuard.h"
#include "hosts/vst3/MAudioPluginVST3Adapter.h"
#include "platform/vst3/CPluginFactory.h"
#include "platform/vst3/Entry.h"
#include "platform/vst3/FObject.h"
#include "plugin/MModule.h"

using namespace Steinberg;
using namespace Steinberg::Vst;

static FUnknown* CreateVst3Instance()
{
    return MGuard("VST3 Plugin main", static_cast<FUnknown*>(nullptr), []() -> FUnknown* {
        // The object has several interfaces, each with an FUnknown base, so the cast must name the
        // one to go through.
        return static_cast<IComponent*>(
            new FObject<MAudioPluginVST3Adapter, IComponent, IAudioProcessor, IEditController, IMidiMapping>);
    });
}

static CPluginFactory* CreateFactory()
{
    PFactoryInfo maker{};
    maker.vendor = "Corvane";

    PClassInfo2 plugin{};
    // Saved projects find the plugin by this class id.
    plugin.cid = MakeUid(0x436F7276, 0x616E6520, 0x56747158, 0x56747158);
    plugin.cardinality = kManyInstances;
    plugin.category = "Audio Module Class";
    plugin.name = "Valtrix";
    plugin.subCategories = "Fx|EQ";
    plugin.vendor = maker.vendor;
    plugin.version = MModule::version;
    plugin.sdkVersion = "VST 3.5.2";

    const auto release = [](CPluginFactory* unfinished) { unfinished->release(); };
    // Releases the factory if registering the class raises an exception.
    std::unique_ptr<CPluginFactory, decltype(release)> factory(new FObject<CPluginFactory, IPluginFactory3>(maker));
    factory->RegisterClass(plugin, CreateVst3Instance);
    return factory.release();
}

IPluginFactory* GetPluginFactory()
{
    return MGuard("GetPluginFactory", static_cast<IPluginFactory*>(nullptr), [] {
        // One factory for all calls, until the process ends. After a failure the next call tries again.
        static CPluginFactory* const factory = CreateFactory();
        // One reference stays with the static pointer, so a host that releases its own can't
        // destroy the factory.
        factory->addRef();
        return factory;
    });
}

bool InitDll()
{
    return true;
}

bool ExitDll()
{
    return true;
}
