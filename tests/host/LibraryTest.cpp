#include "plugin/MDynamicLibrary.h"

#include "core/MException.h"
#include "platform/os/MSystemSemaphore.h"
#include "platform/vst2/Entry.h"
#include "platform/vst2/Opcodes.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>

// Plugins that are alive when their library goes can't be released any more.
extern "C" int __lsan_is_turned_off()
{
    return 1;
}

namespace {

const MString product = u"" VALTRIX_LIBRARY;

std::intptr_t Host(Vst2::AEffect*, std::int32_t opcode, std::int32_t, std::intptr_t, void*, float)
{
    return opcode == Vst2::audioMasterVersion ? 2400 : 0;
}

Vst2::AEffect* CreatePlugin(const MSystemLibrary& library)
{
    return library.Find<decltype(VSTPluginMain)>("VSTPluginMain")(Host);
}

// Closes its plugin when the library's own static objects are gone already.
struct LateHost {
    MSystemLibrary library;
    Vst2::AEffect* plugin = nullptr;

    ~LateHost()
    {
        if (plugin == nullptr)
            return;
        void* state = nullptr;
        if (plugin->dispatcher(plugin, Vst2::effGetChunk, 0, 0, &state, 0) <= 0)
            std::_Exit(1);
        plugin->dispatcher(plugin, Vst2::effClose, 0, 0, nullptr, 0);
    }
} lateHost;

} // namespace

TEST(Library, MayBeUsedWhileTheProcessEnds)
{
    ASSERT_FALSE(lateHost.library.Open(product.ToU16()));
    lateHost.plugin = CreatePlugin(lateHost.library);
    EXPECT_NE(lateHost.plugin, nullptr); // ~LateHost does the rest
}

TEST(Library, MayBeUnloadedWithAPluginAlive)
{
    for (int pass = 0; pass < 3; ++pass) {
        MSystemLibrary library, again;
        ASSERT_FALSE(library.Open(product.ToU16()));
        ASSERT_FALSE(again.Open(product.ToU16()));
        Vst2::AEffect* alive = CreatePlugin(library);
        Vst2::AEffect* closed = CreatePlugin(again);
        ASSERT_TRUE(alive != nullptr && closed != nullptr);
        again.Close();
        closed->dispatcher(closed, Vst2::effClose, 0, 0, nullptr, 0);
        EXPECT_EQ(alive->dispatcher(alive, Vst2::effGetVstVersion, 0, 0, nullptr, 0), 2400);
    }
}

TEST(Library, MayBeUnloadedWhileAThreadRuns)
{
    MSystemSemaphore stop, stopped;
    MSystemLibrary library;
    ASSERT_FALSE(library.Open(MString(u"" VALTRIX_SLEEPER).ToU16()));
    library.Find<void(MSystemSemaphore&, MSystemSemaphore&)>("StartSleeper")(stop, stopped);
    library.Close();
    stop.Release();
    EXPECT_TRUE(stopped.Wait(10000));
}

TEST(Library, AnswersOtherLibrariesOfTheFramework)
{
    MCallbackHolder4 arguments;
    MDynamicLibrary none;
    EXPECT_THROW(none.CallService("MRegisterAllPlugins", arguments), MException);
    EXPECT_THROW(none.Load(product + ".missing"), MException);

    MDynamicLibrary first, second;
    first.Load(product);
    second.Load(product);
    for (const MDynamicLibrary* library : { &first, &second }) {
        EXPECT_EQ(library->CallService("MRegisterAllPlugins", arguments), 0);
        EXPECT_EQ(library->CallService("mregisterallplugins", arguments), -1);
    }

    MDynamicLibrary stranger;
    stranger.Load(u"" VALTRIX_OTHER_LIBRARY);
    EXPECT_THROW(stranger.CallService("MRegisterAllPlugins", arguments), MException);
}
