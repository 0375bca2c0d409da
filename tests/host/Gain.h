#pragma once

#include <array>
#include <atomic>
#include <bitset>
#include <cstdint>
#include <span>
#include <string>

// The sound of the plugin that tries hosts and the two format layers. Everything that a host hands over can be heard:
// the side chain is added to the main input, the gain multiplies both, and a held note silences them.
class Gain {
public:
    static constexpr int channels = 2;
    using Inputs = std::array<const float*, channels>; // A missing channel is silent.
    using Outputs = std::array<float*, channels>;

    // 0 to 1 stands for a factor from 0 to 2.
    void SetLevel(double value);
    double GetLevel() const { return level; }
    static std::string LevelText(double value);
    static double ParseLevel(const std::string& text);

    void SetBypass(bool on) { bypass = on; }
    bool GetBypass() const { return bypass; }

    // Notes belong to the next block and come in order of time.
    void AddNote(int sampleOffset, int pitch, bool on);
    void Process(const Inputs& main, const Inputs& sideChain, const Outputs& outputs, int frames, bool replacing);

    // The same bytes in both formats.
    struct State {
        char magic[4];
        float level;
        std::uint32_t bypass;
        std::uint32_t check; // Tells damaged bytes from a state.
    };
    State Save() const;
    bool Load(std::span<const char> bytes);

private:
    struct Note {
        int sampleOffset;
        int pitch;
        bool on;
    };

    std::atomic<float> level = 0.5f;
    std::atomic<bool> bypass = false;
    std::array<Note, 256> notes;
    std::size_t noteCount = 0;
    std::bitset<128> held;
};
