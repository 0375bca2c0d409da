#pragma once

#include "tools/host/plugin/Plugin.h"
#include "tools/host/vst2/Interface.h"

namespace host {

class Vst2Plugin : public Plugin {
public:
    // The version is what the host claims to be: 2400 for VST 2.4.
    Vst2Plugin(vst2::Entry entry, int hostVersion);
    ~Vst2Plugin() override;

    Format GetFormat() const override { return Format::vst2; }
    std::vector<Fact> Describe() override;
    Layout GetLayout() override;

    int CountParameters() override { return effect->numParams; }
    Parameter GetParameter(int index) override;
    double GetValue(std::uint32_t id) override;

    void Start(const Setup& setup) override;
    void Stop() override;
    int GetLatency() override { return effect->initialDelay; }
    void Process(Block& block) override;
    void Flush(std::span<const ParameterChange> changes) override;

    State SaveState() override;
    bool LoadState(const State& state) override;

    std::unique_ptr<Editor> CreateEditor() override;

    void Provoke(std::mt19937& random) override;
    void ProcessOddly(Block& block, std::mt19937& random) override;

    int Close() override;

private:
    friend class Vst2Editor;

    std::intptr_t Call(
        vst2::Ask opcode, std::int32_t index = 0, std::intptr_t value = 0, void* data = nullptr, float option = 0);
    std::string AskText(vst2::Ask opcode, std::int32_t index, int size, const char* what);
    void SendMidi(const std::vector<MidiMessage>& messages);
    void SetTime(const Transport& transport);

    static std::intptr_t Answer(
        vst2::Effect* effect, std::int32_t opcode, std::int32_t index, std::intptr_t value, void* data, float option);
    std::intptr_t Answer(vst2::HostAsk opcode, std::int32_t index, std::intptr_t value, void* data, float option);

    vst2::Effect* effect = nullptr;
    Editor* editor = nullptr;
    int version;
    Setup setup;
    vst2::TimeInfo time{};
    std::vector<float> silence;
    std::vector<const float*> inputs;
    std::vector<std::intptr_t> eventMemory;
    std::vector<vst2::MidiEvent> events;
    bool linked = false; // the plugin's record was tied to this object before the entry call returned
};

} // namespace host
