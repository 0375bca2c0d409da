/*
 * Keeps what the host needs for one VST 3 plugin: counted references to its interfaces, the host
 * objects handed to it, and the memory that a process call points to. The constructor fills the
 * references, the bus lists and the MIDI table, Start stores the setup, and Prepare refills the
 * process structures for a block. Close gives the references up, after which the plugin can't be
 * used.
 */
#pragma once

#include "tools/host/plugin/Plugin.h"
#include "tools/host/vst3/ComponentHandler.h"
#include "tools/host/vst3/EventList.h"
#include "tools/host/vst3/Factory.h"
#include "tools/host/vst3/ParameterChanges.h"
#include "tools/host/vst3/Reference.h"

namespace host {

// A VST 3 plugin whose component, processor and edit controller are one object.
class Vst3Plugin : public Plugin {
public:
    explicit Vst3Plugin(const vst3::Factory& factory);
    ~Vst3Plugin() override;

    Format GetFormat() const override { return Format::vst3; }
    std::vector<Fact> Describe() override;
    Layout GetLayout() override;

    int CountParameters() override;
    Parameter GetParameter(int index) override;
    double GetValue(std::uint32_t id) override;

    void Start(const Setup& setup) override;
    void Stop() override;
    int GetLatency() override;
    void Process(Block& block) override;
    void Flush(std::span<const ParameterChange> changes) override;

    State SaveState() override;
    bool LoadState(const State& state) override;

    std::unique_ptr<Editor> CreateEditor() override;

    void Provoke(std::mt19937& random) override;
    void ProcessOddly(Block& block, std::mt19937& random) override;

    int Close() override;

private:
    struct Bus {
        std::string name;
        int channels;
        // An auxiliary bus if false: a side chain, when it is an input.
        bool main;
        bool wantsToBeActive;
    };

    std::vector<Bus> GetBuses(vst3::Media media, vst3::Direction direction) const;
    void ReadBuses();
    void ReadMidiMapping();
    void RefuseSecondInitialisation();
    void TryBuses(std::vector<Fact>& facts);
    void AddMidi(const MidiMessage& message);
    void FillContext(const Transport& transport);
    vst3::ProcessData Prepare(Block& block);

    // Not owned, and Describe still reads it, so the factory must outlive the plugin.
    const vst3::Factory& factory;
    // The two host objects stand before the references, so they are destroyed after them and a
    // plugin released late can still reach them.
    vst3::HostApplication application;
    vst3::ComponentHandler handler{ edits };
    vst3::Reference<vst3::ComponentTable> component;
    vst3::Reference<vst3::ControllerTable> controller;
    vst3::Reference<vst3::ProcessorTable> processor;
    // Empty if the plugin maps no MIDI, so test it before a call.
    vst3::Reference<vst3::MidiMappingTable> midiMapping;

    std::vector<Bus> inputBuses, outputBuses;
    std::vector<std::uint32_t> midiParameters; // by channel and controller number
    // Holds the caller's values from Start on; FillContext takes the rate from it.
    Setup setup;

    // The structures that one process call refers to.
    std::vector<vst3::BusBuffers> inputs, outputs;
    vst3::ParameterChanges changesIn, changesOut;
    vst3::EventList eventsIn, eventsOut;
    vst3::ProcessContext context{};
};

} // namespace host
