/*
 * Lets memory run out at one place after another while a plugin is created, loaded, saved or set
 * up, and checks that the operation has either worked completely or left things as they were, and
 * that the plugin still sounds. Each test hands Starve an operation and a check; Starve repeats
 * the pair until the operation gets through. The typed suite runs every test for both plugin
 * formats.
 */
#include "tests/hosts/vst2/Support.h"
#include "tests/hosts/vst3/Support.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <optional>

namespace {

// Something of every level of the plugin, and a way to the effect that has to be prepared anew.
constexpr std::string_view otherState = R"(<x upsampling="2" AGC="1" ChannelMode="Left" PresetIndex="2" Version="1"
    ControllersEnabled="1" MaxLFOBlockSize="64" CurrentPresetIndex="3" HighPassF="2" BandsPanelCollapsed="1">
    <Graph><point y="6" Dynamics.Enabled="1" Dynamics.Depth="6" Dynamics.GainShapeEnabled="1">
        <DynamicGainShape><Point/><Point x="0.5" y="0.2"/><Point x="1" y="1"/></DynamicGainShape></point></Graph>
    <Analyzer Slope="4.5"/><ActivePreset Edit="0"/><Preset1><Graph><point y="-9"/></Graph></Preset1>
    <Controllers><Controller1 Enabled="1" ParameterName="Gain 2" Controller="7"/></Controllers>
    <MultiParameters><MultiParameter2 Name="Air" Value="0.75" ParameterName="Q 1"/></MultiParameters></x>)";

// Lets memory run out at one allocation of an operation after another, until it gets through, and checks what is left
// each time. The places lie the further apart the later they come, unless VALTRIX_EVERY_ALLOCATION is set.
template <typename Operation, typename Check>
void Starve(Operation&& operation, Check&& check)
{
    const bool isThorough = std::getenv("VALTRIX_EVERY_ALLOCATION") != nullptr;
    for (const auto kind : { MMemoryShortage::Kind::Once, MMemoryShortage::Kind::Lasting }) {
        bool hasStruck = true;
        // In whole numbers, place / 6 gives the places 1 to 6 one by one, then 8, 10, 12, 15, 18,
        // 22 and so on. The loop ends once an operation finishes before its place is reached, or
        // at the first failed check.
        for (long place = 1; hasStruck && !testing::Test::HasFailure(); place += isThorough ? 1 : 1 + place / 6) {
            {
                // The shortage ends with this block, so the check has memory again. HasStruck has
                // to be read before that.
                const MMemoryShortage shortage(place, kind);
                operation();
                hasStruck = shortage.HasStruck();
            }
            SCOPED_TRACE(place);
            check();
        }
    }
}

template <typename Instance>
struct Memory : testing::Test {
    static bool Sounds(const Instance& plugin)
    {
        float last = 0;
        // Plays 16 blocks in any case, and up to 100 as long as the output is still 0.
        for (int block = 0; block < 16 || (last == 0 && block < 100); ++block) // past the latency
            last = plugin.Play(0.25f);
        return std::isfinite(last) && last != 0;
    }

    const MTestUserData user;
};

using Formats = testing::Types<Vst2Instance, Vst3Instance>;
// The empty last argument is for the variadic macro, which some compilers warn about otherwise.
TYPED_TEST_SUITE(Memory, Formats, );

} // namespace

TYPED_TEST(Memory, RunsOutDuringCreation)
{
    std::optional<TypeParam> plugin;
    Starve([&] { plugin.emplace(); },
        [&] {
            // Either there is no plugin, or one that works; a half-made one would exist and stay
            // silent.
            EXPECT_TRUE(!plugin->Exists() || this->Sounds(*plugin));
            // Destruction has to manage without any new memory.
            const MMemoryShortage noneForTheEnd(1, MMemoryShortage::Kind::Lasting);
            plugin.reset();
        });
}

TYPED_TEST(Memory, RunsOutDuringALoad)
{
    const TypeParam plugin, reference;
    const std::string before = plugin.Save();
    ASSERT_TRUE(reference.Load(otherState));
    const std::string after = reference.Save();
    // The comma operator plays the blocks of Sounds first, so the level is taken from a plugin
    // that is past its latency.
    const float sound = (this->Sounds(plugin), plugin.Play(0.25f));

    bool isLoaded = false;
    Starve([&] { isLoaded = plugin.Load(otherState); },
        [&] {
            EXPECT_TRUE(plugin.Save() == (isLoaded ? after : before)) << "a mixture of two states";
            // A refused load must not be heard either. After a successful one the old state is put
            // back and played for a while, so that the next round starts from the same place.
            if (!isLoaded) {
                EXPECT_NEAR(plugin.Play(0.25f), sound, 1e-4);
                return;
            }
            EXPECT_TRUE(this->Sounds(plugin));
            plugin.Load(before);
            this->Sounds(plugin);
        });
}

TYPED_TEST(Memory, RunsOutDuringASave)
{
    const TypeParam plugin;
    plugin.Load(otherState);
    const std::string whole = plugin.Save();
    std::string saved;
    Starve([&] { saved = plugin.Save(); },
        [&] {
            // Empty means that the save has failed; a state that was cut short would lose settings
            // unnoticed.
            EXPECT_TRUE(saved.empty() || saved == whole);
            EXPECT_TRUE(this->Sounds(plugin));
        });
}

TYPED_TEST(Memory, RunsOutDuringTheSetUp)
{
    const TypeParam plugin;
    plugin.Load(otherState);
    Starve(
        [&] {
            plugin.SetSampleRate(192000);
            plugin.Play(0.25f);
        },
        [&] {
            EXPECT_TRUE(this->Sounds(plugin));
            // Back to another rate, so that 192000 is a change again in the next round.
            plugin.SetSampleRate(44100);
        });
}
