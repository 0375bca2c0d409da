#include "tools/host/sound/Signal.h"

#include "tools/host/Words.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <stdexcept>

namespace host {

constexpr const char* names[]{ "sweep", "sine", "noise", "impulse", "dc", "silence" };

bool Signal::IsOne(const std::string& text)
{
    const std::string name = text.substr(0, text.find(':'));
    return std::find(std::begin(names), std::end(names), name) != std::end(names);
}

// From 20 Hz to 20 kHz, each octave taking the same time.
static void Sweep(std::vector<float>& samples, int rate, double level)
{
    const double lowest = 20, highest = std::min(20000.0, rate * 0.45);
    const double octaves = std::log(highest / lowest);
    const double length = static_cast<double>(samples.size()) / rate;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const double time = static_cast<double>(i) / rate;
        const double turns = lowest * length / octaves * (std::exp(time / length * octaves) - 1);
        samples[i] = static_cast<float>(level * std::sin(2 * std::numbers::pi * turns));
    }
}

Sound Signal::Generate(const std::string& text, int rate, std::size_t frames)
{
    const std::vector<std::string> pieces = Split(text, ':');
    const std::string name = pieces.empty() ? "" : pieces.front();
    const std::size_t allowed = name == "sine" ? 2 : name == "silence" ? 0 : 1;
    if (!IsOne(text) || pieces.size() > allowed + 1)
        throw std::runtime_error("The signal \"" + text + "\" is none of " + help + ".");

    std::vector<double> numbers;
    for (std::size_t i = 1; i < pieces.size(); ++i)
        numbers.push_back(ReadNumber(pieces[i], "The signal " + name));
    const double level = numbers.size() == allowed && allowed > 0 ? numbers.back() : name == "impulse" ? 1.0 : 0.5;
    Sound sound(rate, 1, frames);
    std::vector<float>& samples = sound.channels.front();
    if (name == "sweep") {
        Sweep(samples, rate, level);
    } else if (name == "sine") {
        const double step = 2 * std::numbers::pi * (numbers.empty() ? 1000.0 : numbers.front()) / rate;
        for (std::size_t i = 0; i < frames; ++i)
            samples[i] = static_cast<float>(level * std::sin(step * static_cast<double>(i)));
    } else if (name == "noise") {
        std::mt19937 random(1);
        for (float& sample : samples)
            sample = static_cast<float>(level * (random() / 2147483647.5 - 1));
    } else if (name == "impulse") {
        if (frames)
            samples.front() = static_cast<float>(level);
    } else if (name == "dc") {
        std::fill(samples.begin(), samples.end(), static_cast<float>(level));
    }
    return sound;
}

} // namespace host
