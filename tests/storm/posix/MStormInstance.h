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

    // Call these on the GUI thread; dialogs may be open.
    void Disturb(); // closes, hides or resizes the editor, or replaces the plugin
    void BringBack(); // reopens an editor that is closed or hidden
    void CloseEditor();
    void Idle() { hosted->editor.Idle(); }
    bool HasOpenEdits();
    void ExpectNoListening();
    void ExpectStateToSurviveReloading();

    // Each of these may run on a thread of its own.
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
    std::array<bool, 1024> openEdits{}; // by parameter; an array, since allocations may fail

    // These keep the plugin from being removed during a state call or a block, which no host does.
    std::mutex stateCalls, sound;
    std::unique_ptr<MHostedPlugin> hosted;
};
