/*
 * Drives the plugin through its one exported function with bare operation numbers, so that the
 * numbers, the order of the arguments and the answers stay as separately built hosts expect them.
 * Operations 0 and 7 create an effect when given none, 100 prepares it, 101 processes a block and
 * 1 ends it. Unknown operations and failures answer -1. Effects created through the function have
 * to be ended with operation 1; the others live on the stack of their test.
 */
#include "hosts/effect/Dispatch.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "hosts/effect/ValtrixAudioEffectPluginInterface.h"
#include "tests/io/Support.h"

// Calls the exported function as a host from elsewhere does.
static std::int64_t Call(void* effect, int operation, MCallbackHolder4&& arguments = {})
{
    return ValtrixAudioEffectPluginInterface(effect, operation, &arguments);
}

TEST(Dispatch, AnswersNumberedOperations)
{
    void* const effect = reinterpret_cast<void*>(Call(nullptr, 7));
    ASSERT_NE(effect, nullptr);
    EXPECT_EQ(Call(effect, 7), reinterpret_cast<std::int64_t>(effect)) << "creates nothing anew";

    const double sampleRate = 48000;
    EXPECT_EQ(Call(effect, 100, { 2, &sampleRate }), 0);
    // These come with an empty argument holder and still have to succeed.
    for (const int operation : { 3, 4, 6, 13, 102, 103, 104, 105, 106, 107 })
        EXPECT_EQ(Call(effect, operation), 0) << operation;
    for (const int operation : { 8, 10, 14, 16, 20, 25, 99, 108, -1 })
        EXPECT_EQ(Call(effect, operation), -1) << operation;
    EXPECT_EQ(ValtrixAudioEffectPluginInterface(effect, 105, nullptr), 0) << "no arguments, no block for them";
    EXPECT_EQ(Call(effect, 1), 0);
}

TEST(Dispatch, AnswersFailuresWithoutAnException)
{
    // A nonzero result of Lock means failure, so an operation that takes this lock can't go ahead.
    struct : MSynchronizer {
        int Lock(int) override { return 1; }
        void Unlock() override { }
    } broken;
    ValtrixAudioEffectPlugin effect;
    effect.lock = &broken;
    // The function receives a void pointer and takes it for the base class, so the conversion has
    // to happen here, where the type is still known.
    MAudioEffectPlugin* const plugin = &effect;
    // The effect is on the stack: if operation 1 deleted it in spite of the failed lock, the next
    // call would use a destroyed object.
    EXPECT_EQ(Call(plugin, 1), -1) << "and the effect is still there";
    EXPECT_EQ(Call(plugin, 105), -1);
}

TEST(Dispatch, DrivesTheEffectAndPassesOnItsRequests)
{
    std::vector<std::pair<std::int64_t, int>> requests;
    // The host function is a plain pointer, so the lambda can't capture; the list travels as the
    // context that is handed over at creation.
    const MPluginHostFunction listen = [](void* context, std::int64_t request, MCallbackHolder4* arguments) {
        static_cast<decltype(requests)*>(context)->emplace_back(request, (*arguments)[0].AsInt());
        return std::int64_t(0);
    };
    auto* const effect = reinterpret_cast<MAudioEffectPlugin*>(Call(nullptr, 0, { &requests, listen }));
    EXPECT_EQ(reinterpret_cast<MPluginDescription*>(Call(effect, 2))->parameters.size(), 6u);
    effect->SendParameterChange(5);
    EXPECT_THAT(requests, testing::ElementsAre(testing::Pair(3, 5)));

    // Operation 11 saves this gain into the document and 12 loads it again, with 15 in between.
    // -20 dB is a factor of 10^(-20 / 20) = 0.1, which the sample of 1 shows at the end.
    effect->description.parameters[EffectParameters::OutputGain].value = -20;
    MXMLElement document("effect");
    Call(effect, 11, { &document });
    const double amount = 1, sampleRate = 48000;
    Call(effect, 15, { &amount });
    Call(effect, 12, { &document });
    Call(effect, 100, { 1, &sampleRate });
    float sound[1] = { 1 };
    const float* inputs[16] = { sound };
    // The side chain begins at slot 8, after eight slots for the main input.
    inputs[8] = sound;
    float* outputs[8] = { sound };
    Call(effect, 101, { 0, inputs, outputs, 1 });
    EXPECT_NEAR(sound[0], 0.1, 1e-5);
    Call(effect, 1);
}

TEST(Dispatch, ASideChainMayBeMissingWhileTheAnalyzerShowsIt)
{
    auto* const object = reinterpret_cast<MAudioEffectPlugin*>(Call(nullptr, 7));
    MSpectralAnalyzer& analyzer = static_cast<ValtrixAudioEffectPlugin*>(object)->analyzer;
    MAnalyzerSettings settings = analyzer.GetSettings();
    // The analyzer now draws its sound from the side chain, whose slots stay null in the block
    // below. Processing still has to succeed and to pass on the main input unchanged.
    settings.isEnabled = settings.usesSideChain = true;
    MSpectralAnalyzer::Setup setup(settings);
    analyzer.Swap(setup);
    analyzer.SetDisplay(MSpectralAnalyzer::Display::Shown);
    ASSERT_EQ(analyzer.GetSource(), MSpectralAnalyzer::Source::SideChain);

    const double sampleRate = 48000;
    Call(object, 100, { 2, &sampleRate });
    float sound[2] = { 1, 2 };
    const float* inputs[16] = { &sound[0], &sound[1] };
    float* outputs[8] = { &sound[0], &sound[1] };
    EXPECT_EQ(Call(object, 101, { 0, inputs, outputs, 1 }), 0);
    EXPECT_EQ(sound[1], 2);
    Call(object, 1);
}

TEST(Dispatch, UpdatesOnlyForRecordsThatNeedIt)
{
    struct Effect final : MAudioEffectPlugin {
        void Process(const float* const*, float* const*, int) override { }
        void PrepareProcessing(int, double) override { }
        void ApplyParameters() override { ++updates; }

        MPluginParameter table[2];
        int updates = 0;
    } effect;
    effect.description.parameters = effect.table;
    // Index 0 therefore causes no update, while 1 and -1, which names no single record, cause one
    // each.
    effect.table[0].updateAfterChange = false;
    for (const int index : { 0, 1, -1 })
        Dispatch(effect, MPluginOperation::ChangeParameter, { index });
    EXPECT_EQ(effect.updates, 2);
}
