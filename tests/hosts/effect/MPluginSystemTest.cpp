/*
 * Checks how MPluginSystem turns the exported function of a plugin into an effect, and how the
 * link between them carries operations one way and requests the other. A scripted function first
 * notes which operations it is asked, which shows whether a failed creation ends what it began.
 * The later tests use the real function and look at what arrives at the handlers and in a whole
 * plugin.
 */
#include "hosts/effect/MPluginSystem.h"

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "hosts/effect/ValtrixAudioEffectPluginInterface.h"
#include "tests/support/MTestUserData.h"

#include <gmock/gmock.h>

namespace {

// An effect that notes what it is asked, and fails at one operation.
struct ScriptedEffect {
    static std::int64_t Answer(void*, std::int64_t operation, MCallbackHolder4*)
    {
        asked.push_back(operation);
        // Any address that isn't null will do as a success, for the effect as well as for its
        // description.
        return operation == failing ? failure : reinterpret_cast<std::int64_t>(&asked);
    }

    // Static, as a plain function pointer has no object to keep them in. They outlast a case, so
    // the test sets them anew for each one.
    static inline std::vector<std::int64_t> asked;
    static inline std::int64_t failing, failure;
};

} // namespace

TEST(PluginSystem, SaysWhyThereIsNoEffectAndLeavesNoneBehind)
{
    using enum MPluginSystem::Status;
    struct Case {
        std::int64_t failing, failure;
        MPluginSystem::Status status;
        std::vector<std::int64_t> asked;
    };
    // Operation 99 is never asked, so the first case succeeds and its effect is ended by 1. When
    // operation 0 fails there is nothing to end. When 2 fails the effect exists already and still
    // has to get its 1.
    for (const Case& c :
        { Case{ 99, 0, Created, { 0, 2, 3, 1 } }, Case{ 0, 0, NoEffect, { 0 } }, Case{ 0, -1, NoEffect, { 0 } },
            Case{ 2, 0, NoDescription, { 0, 2, 1 } }, Case{ 2, -1, NoDescription, { 0, 2, 1 } } }) {
        ScriptedEffect::asked.clear();
        ScriptedEffect::failing = c.failing;
        ScriptedEffect::failure = c.failure;
        std::unique_ptr<MAudioEffectPluginHost> link;
        EXPECT_EQ(MPluginSystem::CreateEffect("Test", ScriptedEffect::Answer, link), c.status);
        ASSERT_EQ(link != nullptr, c.status == Created);
        if (link) {
            // The list may hold a single 1, so destroying the link must not end the effect a
            // second time. The question after Close is answered with -1 by the link itself, for no
            // further operation appears in the list.
            link->Close();
            EXPECT_EQ(link->GetAnalyzerLatency(), -1);
        }
        link.reset();
        EXPECT_EQ(ScriptedEffect::asked, c.asked);
    }
    std::unique_ptr<MAudioEffectPluginHost> link;
    EXPECT_EQ(MPluginSystem::CreateEffect("Test", nullptr, link), NoFunction);
    EXPECT_THROW(MPluginSystem::CreateEffectObject(nullptr), MException);
}

TEST(PluginSystem, HandsTheRequestsOfTheEffectToHandlers)
{
    std::unique_ptr<MAudioEffectPluginHost> link;
    MPluginSystem::CreateEffect("Valtrix", ValtrixAudioEffectPluginInterface, link);
    ASSERT_NE(link, nullptr);
    int rebuilds = 0, changed = 0;
    link->handlers[MPluginRequest::Rebuilt] = [&](MCallbackHolder4&) { ++rebuilds; };
    link->handlers[MPluginRequest::ParameterChanged] = [&](MCallbackHolder4& given) { changed = given[0].AsInt(); };
    link->handlers[MPluginRequest::RefreshParameters] = [](MCallbackHolder4&) { throw MException("No."); };

    link->Call(MPluginOperation::ChangeParameter, { -1 });
    EXPECT_EQ(rebuilds, 0) << "without a sample rate there is nothing to build";
    const double sampleRate = 48000;
    link->Call(MPluginOperation::PrepareProcessing, { 2, &sampleRate });
    link->Call(MPluginOperation::ChangeParameter, { -1 });
    // The preparation and the update after it, both with a known sample rate, make two.
    EXPECT_EQ(rebuilds, 2);
    static_cast<MAudioEffectPlugin*>(link->GetEffectObject())->SendParameterChange(5);
    EXPECT_EQ(changed, 5);

    MCallbackHolder4 none;
    // The requests come with no arguments and are answered with a number, -1 where they fail. An
    // exception from a handler that got through would end the test here.
    for (const auto& [request, answer] : { std::pair(0, -1), { 2, -1 }, { 4, 0 }, { 7, 0 }, { 8, -1 } })
        EXPECT_EQ(link->HandleHostOperation(request, none), answer) << request;
}

TEST(PluginSystem, GivesAnEffectThatAPluginCanBeMadeOf)
{
    // Declared first, so that it outlives the plugin.
    const MTestUserData user;
    MCorvaneAudioEffectPlugin plugin("Valtrix", MPluginSystem::CreateEffectObject(ValtrixAudioEffectPluginInterface));
    plugin.InitProcessing();
    EXPECT_EQ(plugin.GetTailSize(), 0);
    plugin.SetParameter(4, 0.5); // a high-pass
    // A filter rings on after its input has ended, so a longer tail shows that the value has
    // passed through the plugin to the effect.
    EXPECT_GT(plugin.GetTailSize(), 0);
}
