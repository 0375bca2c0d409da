#pragma once

#include "adapter/MCorvaneAudioEffectPlugin.h"
#include "editors/plugin/MEditorWindow.h"
#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "tools/session/MMusic.h"

// The product in a host of its own on the desktop in memory, for tests, pictures and benchmarks. Several may share a
// desktop. Give it a user first (MTestUserData); MEditorTest and MEditorScene have all three.
class MEditorSession final : private MAudioPluginAdapter {
    std::unique_ptr<MAudioPlugin> owned;

public:
    static constexpr double sampleRate = 48000;
    using Sound = std::array<std::vector<float>, 2>;

    // Makes the plugin ready to play, with the editor still closed.
    explicit MEditorSession(MMemoryDesktop& desktop);
    ~MEditorSession();

    // Opens the editor in the given size, or else its minimal one.
    MEditorWindow& OpenEditor(MSize size = {});
    void CloseEditor();
    MEditorWindow& GetEditor() const;
    MSize GetFrameSize() const; // of the host's window
    MMemoryWindow& GetFrame() const { return *frame; } // the host's window around it
    // Removes the plugin as hosts do, even while a dialog is open. Nothing of the plugin may be used afterwards.
    void RemovePlugin();

    // Lets that much time pass for sound, analyzer and windows, and returns the plugin's output.
    Sound Play(int milliseconds);
    // Processes `count` samples, without time passing for the windows.
    Sound Process(int count);
    std::function<float()> input = MMusic(sampleRate); // the source of both channels and the side chain

    // The number that hosts know a parameter by, such as "Equalizer band 3 - Gain 3". Raises when there is none.
    int FindParameter(const MString& name) const;
    MXMLElement SaveState() const;
    MString GetStateText() const; // for comparing states
    void LoadState(MXMLElement state);

    MCorvaneAudioEffectPlugin& plugin;
    ValtrixAudioEffectPlugin& effect;
    std::vector<std::pair<int, double>> recorded; // parameters and positions that the host was told, oldest first

private:
    void SendAutomation(int index, double value) override { recorded.emplace_back(index, value); }
    void SendBypassAutomation(bool) override { }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize size) override;

    MMemoryDesktop& desktop;
    MMemoryWindow* frame = nullptr;
};
