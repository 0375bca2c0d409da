#include "tests/adapter/Support.h"

#include <cmath>

namespace {

constexpr int blockLength = 128, loadAt = 40 * blockLength, length = 80 * blockLength;

// A loud band that the output gain makes up for, and one that moves with the sound.
constexpr const char* playing = R"(<x parameterGainOut="-24"><Graph><point x="2.2" y="24" q="0.5"/>
    <point x="2.5" q="1" Dynamics.Depth="-6" Dynamics.Release="1"/></Graph></x>)";

// Plays a tone that moves by 0.01 from sample to sample.
std::vector<float> PlayTone(const std::function<void(Valtrix&)>& change)
{
    Valtrix plugin;
    Load(plugin, Parse(playing));
    std::vector<float> sound(length);
    for (int i = 0; i < length; ++i)
        sound[i] = 0.5f * std::sin(0.02f * static_cast<float>(i));
    for (int start = 0; start < length; start += blockLength) {
        if (start == loadAt)
            change(plugin);
        float* channels[maximalChannels] = { sound.data() + start };
        plugin.ProcessAudio(channels, channels, blockLength, true);
    }
    return sound;
}

} // namespace

TEST_F(Plugin, StateThatChangesNothingIsNotHeard)
{
    const auto steady = PlayTone([](Valtrix&) {});
    const auto loaded = PlayTone([](Valtrix& plugin) { Load(plugin, Save(plugin)); });
    for (int i = 0; i < length; ++i)
        ASSERT_NEAR(loaded[i], steady[i], 1e-6) << i;
}

TEST_F(Plugin, StateComesInWithoutAStep)
{
    for (const char* state : {
             "<x/>", // the gain must not come back before the band has gone
             R"(<x parameterGain="24" parameterGainOut="-24"/>)",
             R"(<x><Graph><point x="2.5" q="0.7" type="LowPass"/></Graph></x>)",
             R"(<x Bypass="1"/>)",
             R"(<x upsampling="2"/>)",
             R"(<x ChannelMode="Mono" AGC="1"/>)",
         }) {
        const auto sound = PlayTone([&](Valtrix& plugin) { Load(plugin, Parse(state)); });
        for (int i = loadAt; i < length; ++i) {
            ASSERT_LT(std::abs(sound[i]), 0.6) << state << " " << i;
            ASSERT_NEAR(sound[i], sound[i - 1], 0.015) << state << " " << i;
        }
    }
}

// The editor's region or band, a preset and a knob reach the automatic gain.
TEST_F(Plugin, AutoGainKnowsWhatIsHeard)
{
    Valtrix plugin;
    Load(plugin, Parse(R"(<x AGC="1" parameterGainOut="-12"/>)"));
    const auto play = [&](int blocks) {
        float peak = 0;
        for (int block = 0; block < blocks; ++block) {
            std::vector<float> sound(480);
            for (int i = 0; i < 480; ++i)
                sound[i] = 0.1f * std::sin(static_cast<float>(i) * 0.13089969f); // 1 kHz
            float* channels[maximalChannels] = { sound.data() };
            plugin.ProcessAudio(channels, channels, 480, true);
            peak = std::max(peak, *std::max_element(sound.begin(), sound.end()));
        }
        return peak;
    };
    play(400);
    auto& effect = static_cast<ValtrixAudioEffectPlugin&>(plugin.GetEffect());
    const auto listen = [&](bool on) {
        effect.GetEqualizer().Change([=](MEqualizerBase& model) {
            model.listening.isAtPosition = on;
            model.listening.frequency = 2;
        });
    };
    listen(true);
    EXPECT_LT(play(200), 0.11);
    listen(false);
    EXPECT_LT(play(200), 0.11);

    MXMLElement preset = Parse(R"(<x parameterGainOut="12"/>)");
    plugin.StoreSettings(MXMLDocument::Load(preset));
    play(10);
    EXPECT_LT(play(1), 0.13);

    plugin.SetParameter(2, 0); // by 36 dB down to -24 dB: steady sound that gets softer by a knob is no pause
    play(60);
    EXPECT_NEAR(play(1), 0.1, 0.01);
}
