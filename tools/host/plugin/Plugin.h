#pragma once

#include "tools/host/plugin/Block.h"
#include "tools/host/plugin/Editor.h"
#include "tools/host/plugin/Edits.h"
#include "tools/host/plugin/Format.h"
#include "tools/host/plugin/Layout.h"
#include "tools/host/plugin/Parameter.h"
#include "tools/host/plugin/Setup.h"

#include <memory>
#include <random>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace host {

// One instance of a plugin, whatever its format. Process belongs to the audio thread, state calls may come from any
// thread, and everything else belongs to the thread that made the instance.
class Plugin {
public:
    using State = std::vector<unsigned char>;
    using Fact = std::pair<std::string, std::string>;

    virtual ~Plugin() = default;

    virtual Format GetFormat() const = 0;
    virtual std::vector<Fact> Describe() = 0;
    virtual Layout GetLayout() = 0;

    virtual int CountParameters() = 0;
    virtual Parameter GetParameter(int index) = 0;
    virtual double GetValue(std::uint32_t id) = 0;

    virtual void Start(const Setup& setup) = 0;
    virtual void Stop() = 0;
    virtual int GetLatency() = 0;
    virtual void Process(Block& block) = 0;

    // Changes that reach a plugin while no audio runs; it must have been started.
    virtual void Flush(std::span<const ParameterChange> changes) = 0;

    virtual State SaveState() = 0;
    virtual bool LoadState(const State& state) = 0;

    // Creates the plugin's editor; null when it has none.
    virtual std::unique_ptr<Editor> CreateEditor() = 0;
    Edits edits;

    // Call the plugin with values that no sane host would send; ProcessOddly on the audio thread. It only has to
    // survive.
    virtual void Provoke(std::mt19937& random) = 0;
    virtual void ProcessOddly(Block& block, std::mt19937& random) = 0;

    // Ends the instance and returns how many references to it, or to objects of the host, are left: none if all is
    // well.
    virtual int Close() = 0;

    // Finds a parameter by its name, by its place in the list or, written as "#32767", by its id.
    std::uint32_t FindParameter(const std::string& text);

protected:
    void LoadNoise(std::mt19937& random);
};

} // namespace host
