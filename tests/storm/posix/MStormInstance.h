#pragma once

#include "engine/ValtrixAudioEffectPlugin.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "hosts/MHostedPlugin.h"
#include "tests/storm/posix/MDice.h"
#include "tools/session/MMusic.h"

#include <mutex>

// One plugin in a host that does all that hosts do, at random, and fails the test when the plugin breaks a promise.
class MStormInstance final : private MAudioPluginAdapter {
public:
    MStormInstance(MMemoryDesktop& desktop, MPoint corner, unsigned seed);

    // The GUI thread, also under dialogs.
    void Disturb(); // closes, hides or resizes the editor, or replaces the plugin
    void BringBack(); // an editor that is closed or hidden
    void CloseEditor();
    void Idle() { hosted->editor.Idle(); }
    bool HasOpenEdits();
    void ExpectNoListening();
    void ExpectStateToSurviveReloading();

    // Each may have a thread of its own.
    void PlayBlock(); // with automation and MIDI
    void SaveOrLoad();

private:
    void SendAutomation(int index, double value) override;
    void SendBypassAutomation(bool) override { }
    void EndGesture() override { hosted->edits.EndAll(); }
    void GenerateMIDIEvent(int, const MMIDIMessage&) override { }
    void ReportLatency() override { }
    bool ChangeEditorSize(MSize size) override;

    void Replace();
    void SendEvents();

    MMemoryWindow& frame;
    MDice windowDice, soundDice, stateDice;
    MMusic music{ 48000 };
    std::vector<MData> states;
    std::mutex editsMutex;
    std::array<bool, 1024> openEdits{}; // by parameter; it takes no memory, which may have run out

    // No host removes a plugin during a block or a state call.
    std::mutex stateCalls, sound;
    std::unique_ptr<MHostedPlugin> hosted;
};
