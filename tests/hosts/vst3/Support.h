#pragma once

#include "hosts/vst3/MAudioPluginVST3Adapter.h"
#include "platform/vst3/FObject.h"
#include "platform/vst3/IBStream.h"

#include <string>

using namespace Steinberg;
using namespace Steinberg::Vst;

// Of the host, which outlives the plugin.
template <typename Interface>
class HostObject : public Interface {
    Result queryInterface(const Uid&, void** object) override { return (*object = nullptr, kNoInterface); }
    std::uint32_t addRef() override { return 1; }
    std::uint32_t release() override { return 1; }
};

struct HostStream final : HostObject<IBStream> {
    explicit HostStream(std::string bytes = {})
        : bytes(std::move(bytes))
    {
    }
    Result read(void* buffer, std::int32_t size, std::int32_t* done) override
    {
        *done = static_cast<std::int32_t>(bytes.copy(static_cast<char*>(buffer), size, position));
        position += *done;
        return kResultOk;
    }
    Result write(const void* buffer, std::int32_t size, std::int32_t*) override
    {
        bytes.append(static_cast<const char*>(buffer), size);
        return kResultOk;
    }
    Result seek(std::int64_t, std::int32_t, std::int64_t*) override { return kNotImplemented; }
    Result tell(std::int64_t*) override { return kNotImplemented; }

    std::string bytes;
    std::size_t position = 0;
};

// An instance as a host holds it.
class Vst3Instance {
public:
    static constexpr int blockSize = 64;

    Vst3Instance() { plugin->initialize(nullptr); }
    ~Vst3Instance()
    {
        plugin->terminate();
        plugin->release();
    }
    MAudioPluginVST3Adapter* operator->() const { return plugin; }

    Result Load(std::string state) const
    {
        HostStream stream(std::move(state));
        return plugin->setState(&stream);
    }
    std::string Save() const
    {
        HostStream stream;
        plugin->getState(&stream);
        return stream.bytes;
    }

    // The last sample for a square wave of these levels in the main input and in the side chain.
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
    FObject<MAudioPluginVST3Adapter, IComponent, IAudioProcessor, IEditController, IMidiMapping>* const plugin
        = new std::remove_pointer_t<decltype(plugin)>;
};
