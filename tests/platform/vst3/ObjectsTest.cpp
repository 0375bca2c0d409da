#include "platform/vst3/CPluginFactory.h"
#include "platform/vst3/CombinedEffect.h"
#include "platform/vst3/ConnectionPoint.h"
#include "platform/vst3/FObject.h"
#include "platform/vst3/PlugView.h"

#include <gtest/gtest.h>

using namespace Steinberg;
using namespace Steinberg::Vst;

namespace {

class Effect : public CombinedEffect {
public:
    Effect() { ++alive; }
    ~Effect() { --alive; }

    Result initialize(FUnknown* hostContext) override
    {
        if (const Result result = CombinedEffect::initialize(hostContext); result != kResultOk)
            return result;
        AddAudioBus(kInput, u"In", kStereo, kMain);
        AddAudioBus(kInput, u"Side", kStereo, kAux);
        AddAudioBus(kOutput, std::u16string(300, u'o'), kStereo, kMain);
        AddEventBus(kInput, u"Notes", 16);
        AddParameter(u"Level", u"dB", 0, 0.5, ParameterInfo::kCanAutomate, 7);
        AddParameter(u"Switch", u"", 1, 0, 0, 9);
        return kResultOk;
    }
    Result process(ProcessData&) override { return kResultOk; }
    Result setState(IBStream*) override { return kResultOk; }
    Result getState(IBStream*) override { return kResultOk; }

    static inline int alive = 0;
};

using EffectObject = FObject<Effect, IComponent, IAudioProcessor, IEditController>;

class View : public PlugView {
public:
    using PlugView::PlugView;
    Result attached(void*, const char*) override { return kResultOk; }
    Result removed() override { return kResultOk; }
    Result getSize(ViewRect*) override { return kResultFalse; }
    Result onSize(ViewRect*) override { return kResultOk; }
    Result canResize() override { return kResultFalse; }
    Result checkSizeConstraint(ViewRect*) override { return kResultFalse; }
};

// Takes the interface under its own address, as a host does.
template <typename Interface>
Interface* Ask(FUnknown* object)
{
    void* answer = nullptr;
    return object->queryInterface(Interface::iid, &answer) == kResultOk ? static_cast<Interface*>(answer) : nullptr;
}

} // namespace

TEST(Vst3Object, HandsOutEachInterfaceAndEndsWithTheLast)
{
    IComponent* component = new EffectObject;
    IEditController* controller = Ask<IEditController>(component);
    IAudioProcessor* processor = Ask<IAudioProcessor>(controller);
    ASSERT_TRUE(controller && processor);
    EXPECT_EQ(component->initialize(nullptr), kResultOk);
    EXPECT_EQ(controller->getParameterCount(), 2) << "the pointer leads to another table";
    EXPECT_EQ(processor->getLatencySamples(), 0u);

    // Combined objects aren't to be connected, and later hosts ask for what this level doesn't know.
    void* refused = this;
    EXPECT_EQ(component->queryInterface(IConnectionPoint::iid, &refused), kNoInterface);
    EXPECT_EQ(refused, nullptr);
    EXPECT_EQ(component->queryInterface(FUnknown::iid, nullptr), kInvalidArgument);

    EXPECT_EQ(component->release(), 2u);
    EXPECT_EQ(processor->release(), 1u);
    EXPECT_EQ(controller->release(), 0u);
    EXPECT_EQ(Effect::alive, 0);
}

TEST(Vst3Object, StartsAfreshAfterTerminate)
{
    IComponent* component = new EffectObject;
    IEditController* controller = Ask<IEditController>(component);
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(component->initialize(nullptr), kResultOk);
        EXPECT_EQ(component->initialize(nullptr), kResultFalse);
        EXPECT_EQ(controller->initialize(component), kResultFalse) << "some hosts start both halves";
        EXPECT_EQ(component->getBusCount(kAudio, kInput), 2);
        EXPECT_EQ(component->getBusCount(kEvent, kInput), 1);
        EXPECT_EQ(controller->getParameterCount(), 2);
        EXPECT_EQ(controller->terminate(), kResultOk);
        EXPECT_EQ(component->terminate(), kResultOk);
        EXPECT_EQ(component->getBusCount(kAudio, kInput), 0);
        EXPECT_EQ(controller->getParameterCount(), 0);
    }
    controller->release();
    component->release();
}

TEST(Vst3Object, AnswersAboutBusesAndParameters)
{
    auto* effect = new EffectObject;
    effect->initialize(nullptr);

    BusInfo bus;
    EXPECT_EQ(effect->getBusInfo(kAudio, kInput, 1, bus), kResultOk);
    EXPECT_EQ(bus.name.View(), u"Side");
    EXPECT_EQ(bus.channelCount, 2);
    EXPECT_EQ(bus.busType, kAux);
    EXPECT_EQ(bus.flags, 0u);
    EXPECT_EQ(effect->getBusInfo(kAudio, kOutput, 0, bus), kResultOk);
    EXPECT_EQ(bus.name.View().size(), 127u) << "longer than a host's buffer";

    struct Case {
        std::int32_t mediaType, direction, index;
    };
    for (const Case& c : { Case{ kAudio, kInput, 2 }, Case{ kAudio, kInput, -1 }, Case{ 2, kInput, 0 },
             Case{ kAudio, 2, 0 }, Case{ -1, -1, 0 } }) {
        EXPECT_EQ(effect->getBusInfo(c.mediaType, c.direction, c.index, bus), kInvalidArgument);
        EXPECT_EQ(effect->activateBus(c.mediaType, c.direction, c.index, true), kInvalidArgument);
    }

    SpeakerArrangement arrangements[] = { k80Music, kStereo, kStereo };
    EXPECT_EQ(effect->setBusArrangements(arrangements, 3, nullptr, 0), kResultFalse);
    EXPECT_EQ(effect->setBusArrangements(arrangements, -1, nullptr, 0), kInvalidArgument);
    EXPECT_EQ(effect->setBusArrangements(nullptr, 1, nullptr, 0), kInvalidArgument);
    EXPECT_EQ(effect->setBusArrangements(arrangements, 2, nullptr, 0), kResultOk);
    EXPECT_EQ(effect->getBusInfo(kAudio, kInput, 0, bus), kResultOk);
    EXPECT_EQ(bus.channelCount, 8) << "arrangement and bus description must agree";

    ParameterInfo info;
    EXPECT_EQ(effect->getParameterInfo(2, info), kResultFalse);
    EXPECT_EQ(effect->setParamNormalized(7, 3), kResultOk);
    EXPECT_EQ(effect->getParamNormalized(7), 1);
    EXPECT_EQ(effect->setParamNormalized(8, 0.5), kResultFalse);

    String128 text;
    EXPECT_EQ(effect->getParamStringByValue(7, 0.25, text), kResultOk);
    EXPECT_EQ(text.View(), u"0.2500");
    EXPECT_EQ(effect->getParamStringByValue(9, 1, text), kResultOk);
    EXPECT_EQ(text.View(), u"On");
    double value = 0;
    EXPECT_EQ(effect->getParamValueByString(7, u"0.75", value), kResultOk);
    EXPECT_EQ(effect->getParamValueByString(7, u"inf", value), kResultFalse);
    EXPECT_EQ(value, 0.75);

    ProcessSetup setup{ kRealtime, kSample64, 512, 48000 };
    EXPECT_EQ(effect->setupProcessing(setup), kResultFalse);
    effect->terminate();
    effect->release();
}

TEST(Vst3Object, ViewKeepsItsController)
{
    auto* effect = new EffectObject;
    IPlugView* view = new FObject<View, IPlugView>(*effect);
    EXPECT_EQ(effect->release(), 1u);
    EXPECT_EQ(Effect::alive, 1) << "hosts may release the controller before the view";
    EXPECT_EQ(view->isPlatformTypeSupported("HWND"), kResultTrue);
    EXPECT_EQ(view->isPlatformTypeSupported(nullptr), kResultFalse);
    EXPECT_EQ(view->release(), 0u);
    EXPECT_EQ(Effect::alive, 0);
}

TEST(Vst3Object, ConnectsToOneOtherSide)
{
    auto* one = new FObject<ConnectionPoint, IConnectionPoint>;
    auto* other = new FObject<ConnectionPoint, IConnectionPoint>;
    EXPECT_EQ(one->connect(nullptr), kInvalidArgument);
    EXPECT_EQ(one->connect(other), kResultOk);
    EXPECT_EQ(one->connect(other), kResultFalse);
    EXPECT_EQ(other->release(), 1u) << "the other side stays while it is connected";
    EXPECT_EQ(one->disconnect(one), kResultFalse);
    EXPECT_EQ(one->disconnect(other), kResultOk);
    EXPECT_EQ(one->release(), 0u);
}

TEST(Vst3Factory, DescribesAndMakesItsClasses)
{
    PFactoryInfo factoryInfo{};
    factoryInfo.vendor = "Maker";
    auto* factory = new FObject<CPluginFactory, IPluginFactory3>(factoryInfo);
    PClassInfo2 effect{};
    effect.cid = MakeUid(1, 2, 3, 4);
    effect.name = "Effect";
    effect.sdkVersion = "VST 3.5.2";
    factory->RegisterClass(effect, []() -> FUnknown* { return static_cast<IComponent*>(new EffectObject); });

    PClassInfo narrow;
    PClassInfoW wide;
    EXPECT_EQ(factory->getClassInfo(0, narrow), kResultOk);
    EXPECT_EQ(narrow.name.View(), "Effect");
    EXPECT_EQ(factory->getClassInfoUnicode(0, wide), kResultOk);
    EXPECT_EQ(wide.sdkVersion.View(), u"VST 3.5.2");
    EXPECT_EQ(factory->getClassInfo(1, narrow), kInvalidArgument);
    EXPECT_EQ(factory->getClassInfo(-1, narrow), kInvalidArgument);

    void* object = nullptr;
    EXPECT_EQ(factory->createInstance(effect.cid, IAudioProcessor::iid, &object), kResultOk);
    EXPECT_EQ(static_cast<IAudioProcessor*>(object)->release(), 0u) << "the object must come with one reference";
    object = this;
    EXPECT_EQ(factory->createInstance(MakeUid(1, 2, 3, 5), IComponent::iid, &object), kNoInterface);
    EXPECT_EQ(object, nullptr);
    EXPECT_EQ(factory->createInstance(effect.cid, IPlugView::iid, &object), kNoInterface);
    EXPECT_EQ(object, nullptr);
    EXPECT_EQ(Effect::alive, 0);
    EXPECT_EQ(factory->release(), 0u);
}
