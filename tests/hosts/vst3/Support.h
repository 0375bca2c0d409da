#pragma once

#include "hosts/vst3/MAudioPluginVST3Adapter.h"
#include "platform/vst3/Entry.h"
#include "platform/vst3/IBStream.h"

#include <string>

using namespace Steinberg;
using namespace Steinberg::Vst;

// An object of the test host. It outlives the plugin.
template <typename Interface>
class HostObject : public Interface {
    Result queryInterface(const Uid&, void** object) override { return (*object = nullptr, kNoInterface); }
    std::uint32_t addRef() override { return 1; }
    std::uint32_t release() override { return 1; }
};

struct HostStream final : HostObject<IBStream> {
    Result read(void* buffer, std::int32_t size, std::int32_t* done) override
    {
        *done = static_cast<std::int32_t>(unread.copy(static_cast<char*>(buffer), size));
        unread.remove_prefix(*done);
        return kResultOk;
    }
    Result write(const void* buffer, std::int32_t size, std::int32_t*) override
    {
        written.append(static_cast<const char*>(buffer), size);
        return kResultOk;
    }
    Result seek(std::int64_t, std::int32_t, std::int64_t*) override { return kNotImplemented; }
    Result tell(std::int64_t*) override { return kNotImplemented; }

    std::string_view unread;
    std::string written;
};

// A plugin instance, held by a test host.
class Vst3Instance {
public:
    static constexpr int blockSize = 64;

    Vst3Instance()
    {
        IPluginFactory* factory = GetPluginFactory();
        if (factory == nullptr)
            return;
        PClassInfo info{};
        factory->getClassInfo(0, info);
        factory->createInstance(info.cid, IComponent::iid, reinterpret_cast<void**>(&component));
        factory->release();
        if (component && component->initialize(nullptr) == kResultOk)
            plugin = static_cast<MAudioPluginVST3Adapter*>(component);
    }
    Vst3Instance(const Vst3Instance&) = delete;
    ~Vst3Instance()
    {
        if (plugin)
            plugin->terminate();
        if (component)
            component->release();
    }
    bool Exists() const { return plugin != nullptr; }
    MAudioPluginVST3Adapter* operator->() const { return plugin; }

    bool Load(std::string_view state) const
    {
        HostStream stream;
        stream.unread = state;
        return plugin->setState(&stream) == kResultOk;
    }
    std::string Save() const
    {
        HostStream stream;
        plugin->getState(&stream);
        return std::move(stream.written);
    }
    void SetSampleRate(double rate) const
    {
        ProcessSetup setup{ kRealtime, kSample32, blockSize, rate };
        plugin->setupProcessing(setup);
        plugin->setActive(true);
    }

    // Plays a square wave at these levels into the main input and the side chain, and returns the last output sample.
    float Play(float level, float sideChainLevel = 0) const
    {
        float samples[3][blockSize];
        for (int i = 0; i < blockSize; ++i) {
            samples[0][i] = i & 16 ? level : -level;
            samples[1][i] = i & 16 ? sideChainLevel : -sideChainLevel;
        }
        float* channels[] = { samples[0], samples[0], samples[1], samples[1], samples[2], nullptr };
        AudioBusBuffers buses[] = { { 2, 0, channels }, { 2, 0, channels + 2 }, { 2, 0, channels + 4 } };
        ProcessData data{ kRealtime, kSample32, blockSize, 2, 1, buses, buses + 2, {}, {}, {}, {}, {} };
        plugin->process(data);
        return samples[2][blockSize - 1];
    }

private:
    IComponent* component = nullptr;
    MAudioPluginVST3Adapter* plugin = nullptr;
};
