/*
 * Mixes the main input and side chain into the outputs, with gain, bypass and muting by notes, and
 * saves its settings as checked bytes. AddNote collects notes for the next Process call, which
 * splits the block at their offsets and empties the list.
 */
#include "tests/host/Gain.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstring>

static constexpr char stateMagic[4] = { 'G', 'a', 'i', 'n' };

void Gain::SetLevel(double value)
{
    if (!std::isnan(value))
        level = static_cast<float>(std::clamp(value, 0.0, 1.0));
}

std::string Gain::LevelText(double value)
{
    // Written this way round so that NaN also ends here.
    if (!(value > 0))
        return "-inf";
    char text[32];
    // Level 0.5 gives 0.00 and level 1 gives 6.02.
    const double decibels = 20 * std::log10(2 * std::min(value, 1.0));
    return { text, std::to_chars(text, std::end(text), decibels, std::chars_format::fixed, 2).ptr };
}

double Gain::ParseLevel(const std::string& text)
{
    double decibels = 0;
    // Text that isn't a number leaves 0 dB, which becomes level 0.5.
    std::from_chars(text.data(), text.data() + text.size(), decibels);
    return std::clamp(std::pow(10, decibels / 20) / 2, 0.0, 1.0);
}

void Gain::AddNote(int sampleOffset, int pitch, bool on)
{
    if (pitch >= 0 && pitch < 128 && noteCount < notes.size())
        notes[noteCount++] = { sampleOffset, pitch, on };
}

void Gain::Process(const Inputs& main, const Inputs& sideChain, const Outputs& outputs, int frames, bool replacing)
{
    const bool bypassed = bypass;
    const float factor = bypassed ? 1.0f : 2 * level;
    const auto processPart = [&](int first, int end) {
        for (int c = 0; c < channels; ++c) {
            if (!outputs[c])
                continue;
            for (int i = first; i < end; ++i) {
                float sample = main[c] ? main[c][i] : 0;
                if (!bypassed)
                    sample = held.any() ? 0 : factor * (sample + (sideChain[c] ? sideChain[c][i] : 0));
                outputs[c][i] = replacing ? sample : outputs[c][i] + sample;
            }
        }
    };

    int done = 0;
    for (const Note& note : std::span(notes).first(noteCount)) {
        // Keeps offsets in order and inside the block: with 64 frames, offsets 10 and 5 give the
        // parts 0 to 10, 10 to 10 and 10 to 64.
        const int until = std::clamp(note.sampleOffset, done, frames);
        processPart(done, until);
        done = until;
        held[note.pitch] = note.on;
    }
    processPart(done, frames);
    noteCount = 0;
}

static std::uint32_t Check(const Gain::State& state)
{
    return ~(std::bit_cast<std::uint32_t>(state.level) ^ state.bypass);
}

Gain::State Gain::Save() const
{
    State state{ {}, level, bypass, 0 };
    std::ranges::copy(stateMagic, state.magic);
    state.check = Check(state);
    return state;
}

bool Gain::Load(std::span<const char> bytes)
{
    State state;
    if (bytes.size() != sizeof state)
        return false;
    std::memcpy(&state, bytes.data(), sizeof state);
    // The range test is negated as a whole so that NaN fails too; the settings change only after
    // every check has passed.
    if (!std::ranges::equal(state.magic, stateMagic) || state.check != Check(state)
        || !(state.level >= 0 && state.level <= 1))
        return false;
    level = state.level;
    bypass = state.bypass != 0;
    return true;
}
