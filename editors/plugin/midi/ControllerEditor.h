#pragma once

#include "adapter/control/MControlSettings.h"
#include "adapter/control/MMIDISetup.h"
#include "gui/lists/MListControl.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

#include <bitset>

class MAudioEffectPluginToAudioPluginAdapter;
struct MOnMIDIParams;

// The window "MIDI settings": the MIDI controllers, the note controllers and the controller that steps through the
// presets. Each of them can learn what to listen to. One that has learned is done when the user goes on to another.
class ControllerEditor final : public MWindow {
public:
    // If `learner` is given, that controller starts selected and in MIDI learn.
    ControllerEditor(MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin, std::optional<int> learner);

private:
    // The rows of a list that learn. "Learn" is lit when the current one does.
    struct Learners {
        bool IsShown() const { return rows.test(list->GetCurrent()); }

        std::bitset<MControlSettings::controllerCount> rows;
        bool haveLearned = false;
        const MListControl* list = nullptr;
    };

    void AddControllers(std::optional<int> selected);
    void AddNotes();
    void AddPresetSwitch();
    MControl& AddSection(
        const char* name, const char* caption, const char* help, const MSettingOf<MMIDISetup>& enabled);
    template <typename Records>
    MLive<typename Records::value_type> AddTargets(MControl& section, const char* name, MLive<Records> records,
        Learners& learners, const MSettingOf<typename Records::value_type>& source, std::optional<int> selected = {});

    void OnLearningChanged();
    void EndFinishedLearning();
    void OnLearned(Learners& learners);
    void OnControllerLearned(const MOnMIDIParams& message);
    void OnNoteLearned(const MOnMIDIParams& message);

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const MLive<MControlSettings> settings;
    const MLive<MMIDISetup> setup;

    struct {
        Learners controllers, notes;
        bool presetSwitch = false; // learns together with the controllers
    } learning;
};

// Opens the window over the editor that the control is in, replacing one that is already open there.
void ShowControllerEditor(
    MControl& inEditor, MAudioEffectPluginToAudioPluginAdapter& plugin, std::optional<int> learner = {});
