#include "hosts/vst3/MAudioPluginVST3Adapter.h"
#include "platform/vst3/FObject.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace Steinberg;
using namespace Steinberg::Vst;

namespace {

template <typename Interface>
class HostObject : public Interface {
    Result queryInterface(const Uid&, void** object) override { return (*object = nullptr, kNoInterface); }
    std::uint32_t addRef() override { return 1; }
    std::uint32_t release() override { return 1; }
};

class Changes final : public HostObject<IParameterChanges>, public HostObject<IParamValueQueue> {
public:
    std::vector<double> values; // by the plugin's own numbers

private:
    std::int32_t getParameterCount() override { return 0; }
    IParamValueQueue* getParameterData(std::int32_t) override { return nullptr; }
    IParamValueQueue* addParameterData(const std::uint32_t& id, std::int32_t&) override
    {
        EXPECT_EQ(id, values.size());
        return this;
    }
    std::uint32_t getParameterId() override { return 0; }
    std::int32_t getPointCount() override { return 0; }
    Result getPoint(std::int32_t, std::int32_t&, double&) override { return kInvalidArgument; }
    Result addPoint(std::int32_t, double value, std::int32_t&) override
    {
        values.push_back(value);
        return kResultOk;
    }
};

class ProgramChange final : public HostObject<IEventList> {
    std::int32_t getEventCount() override { return 1; }
    Result getEvent(std::int32_t, Event& event) override
    {
        static constexpr std::uint8_t bytes[] = { 0xC0, 3 };
        event = {};
        event.type = Event::kDataEvent;
        event.data.size = sizeof bytes;
        event.data.bytes = bytes;
        return kResultOk;
    }
    Result addEvent(Event&) override { return kNotImplemented; }
};

} // namespace

TEST(MAudioPluginVST3Adapter, TellsOfTheValuesOfAnotherSnapshotAlongWithABlock)
{
    const MTestUserData user;
    auto* plugin = new FObject<MAudioPluginVST3Adapter, IComponent, IAudioProcessor, IEditController, IMidiMapping>;
    ASSERT_EQ(plugin->initialize(nullptr), kResultOk);

    ProgramChange program;
    Changes changes;
    ProcessData data{};
    data.outputParameterChanges = &changes;
    data.inputEvents = &program;
    plugin->process(data);
    data.inputEvents = nullptr;
    for (int tries = 0; changes.values.empty() && tries < 5000; ++tries) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        plugin->process(data);
    }
    ASSERT_EQ(changes.values.size(), 375u);
    EXPECT_EQ(changes.values[8], 0.5);
    plugin->release();
}
