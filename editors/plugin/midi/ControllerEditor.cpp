#include "editors/plugin/midi/ControllerEditor.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "editors/plugin/targets/MTargetList.h"
#include "editors/plugin/targets/TargetControls.h"
#include "editors/presets/MPresetUI.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MPanel.h"
#include "gui/values/MForm.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/window/MWindowSlot.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr char midiSettingsHelp[]
    = "<name>MIDI settings</name> window lets you configure how the plugin reacts to various MIDI messages. You can "
      "use MIDI controllers, MIDI notes and you can also configure a controller to switch between presets, which is "
      "especially useful for realtime performances.";
constexpr char controllersHelp[] = "<name>Controllers panel</name> contains settings of MIDI controllers.";
constexpr char noteControllersHelp[] = "<name>Notes panel</name> contains settings of MIDI note controllers, for "
                                       "controlling parameters with the keys of a MIDI keyboard.";
constexpr char presetSwitchHelp[]
    = "<name>Preset switch trigger panel</name> lets you select a MIDI controller, which will switch presets. It "
      "provides the same action as clicking the arrows next to the main preset button. When the controller value gets "
      "below 33%, previous preset is loaded. When the controller value gets above 66%, next preset is loaded. A pedal "
      "that sends 127 and 64 steps forwards only; one that sends 127 and 0 goes to the next preset and back again.";
constexpr char controllerTargetHelp[] = "<name>Parameter button</name> lets you choose the parameter being controlled. "
                                        "The set contains all automatable parameters.";
constexpr char midiLearnHelp[] = "<name>Learn</name> enables or disables MIDI learn. What arrives meanwhile is learned "
                                 "and does nothing else.";

MPanel& AddSmallPanel(MControl& section, const char* caption)
{
    MPanel& panel = section.AddLayout<MLayoutTop>().Add<MPanel>(caption, MPanel::Frame::Shown);
    panel.SetCaption(Translate(caption), MCaptionType::Small);
    return panel;
}

// The controls that choose a MIDI source: "Learn" in the caption, and the channel beside the controller or note.
void AddSource(MControl& panel, MValueHandle learns, MFormPanel::Value channel, MFormPanel::Value source)
{
    Bind(AddCaptionButton(panel, "Learn", MContentData::FromText(Translate("Learn"))), std::move(learns))
        .SetHelpText(Translate(midiLearnHelp));
    panel.AddLayout<MLayoutGrid>(4);
    for (MFormPanel::Value* value : { &channel, &source }) {
        const MSetting& setting = *(*value)->GetSetting();
        CreateLabel(Translate(setting.label), panel.Add<MSwitcher>(GetControlName(setting), std::move(*value)));
    }
}

// Each record that learns takes the message's channel, and its number into the given field.
template <typename Records, typename Record>
void Learn(const MLive<Records>& records, const auto& learners, int Record::*number, const MOnMIDIParams& message)
{
    if (learners.none())
        return;
    records.Change([&](Records& edited) {
        for (std::size_t index = 0; index < edited.size(); ++index)
            if (learners[index]) {
                edited[index].channel = message.channel;
                edited[index].*number = message.number;
            }
    });
}

} // namespace

ControllerEditor::ControllerEditor(
    MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin, std::optional<int> learner)
    : MWindow("MIDISettings", { .owner = &owner, .title = Translate("MIDI settings") })
    , plugin(plugin)
    , settings(plugin.control.GetLiveSettings())
    , setup(plugin.control.GetLiveMIDISetup())
{
    options.saveSubcontrolState = false;
    layout.minimalClientSize.width = 600;
    SetHelpText(Translate(midiSettingsHelp));
    AddPresetBar(
        *this, { MPresetKind::Controllers(plugin.productName), [&control = plugin.control](const MXMLDocument& preset) {
                    control.StoreControllers(preset);
                    return true;
                } });

    if (learner)
        learning.controllers.rows.set(*learner);
    AddControllers(learner);
    AddNotes();
    AddPresetSwitch();
    AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(4) });
    AddOkCancelButtons(*this, MDialogCancel::Without);

    MMIDIControl& midi = plugin.control.GetMIDI();
    midi.onMIDIController.Connect(this, &ControllerEditor::OnControllerLearned);
    midi.onMIDINote.Connect(this, &ControllerEditor::OnNoteLearned);
    On(*this, onClose, [this] {
        learning.controllers.rows = learning.notes.rows = {};
        learning.presetSwitch = false;
        OnLearningChanged();
    });
    OnLearningChanged();
}

MControl& ControllerEditor::AddSection(
    const char* name, const char* caption, const char* help, const MSettingOf<MMIDISetup>& enabled)
{
    MPanel& section = AddLayout<MLayoutTop>().Add<MPanel>(name, Translate(caption));
    section.SetHelpText(Translate(help));
    MForm(section, setup).AddEnableSwitch(enabled).SetContentData(MContentData::FromText(Translate("Enable")));
    return section;
}

// Adds the list, and for its current record the target and the panel "MIDI". Returns that record.
template <typename Records>
MLive<typename Records::value_type> ControllerEditor::AddTargets(MControl& section, const char* name,
    MLive<Records> records, Learners& learners, const MSettingOf<typename Records::value_type>& source,
    std::optional<int> selected)
{
    using Record = typename Records::value_type;
    auto& list = section.AddLayout<MLayoutLeft>().template Add<MTargetList<Records>>(name, plugin, records);
    list.layout.minimalClientSize.width = 200;
    list.SetCurrent(selected.value_or(0));
    list.EnsureVisible(list.GetCurrent());
    // Whoever ticks a row goes on to choose its parameter, which would overwrite that of the row selected before.
    On(list, list.onItemCheck, [&list](const MOnItemParams<MListItem*>& checked) {
        list.SetCurrent(list.FindItem(checked.item), MNotify::Yes);
    });
    On(list, list.onSelectionChange, [this] { EndFinishedLearning(); });
    learners.list = &list;
    const MLive<Record> current = list.GetCurrentRecord();

    MButton& target = section.AddLayout<MLayoutTop>().template Add<MButton>("Parameter");
    target.SetHelpText(Translate(controllerTargetHelp));
    BindTarget(target, plugin, current);

    auto learns = MakeSwitch([&] { return learners.IsShown(); },
        [&](bool on) {
            EndFinishedLearning();
            learners.rows.set(list.GetCurrent(), on);
            OnLearningChanged();
        });
    AddSource(AddSmallPanel(section, "MIDI"), std::move(learns), current[Record::channelSetting], current[source]);
    return current;
}

void ControllerEditor::AddControllers(std::optional<int> selected)
{
    MControl& section = AddSection("Controllers", "Controllers", controllersHelp, MMIDISetup::controllersSetting);
    const MLive<MController> controller = AddTargets(section, "ControllerList",
        settings.Part(&MControlSettings::controllers), learning.controllers, MController::sourceSetting, selected);
    const auto isInterval = [=] { return controller->mapping.mode == MRangeMode::Interval; };

    MForm values(AddSmallPanel(section, "Values"), controller);
    values.AddRow<MTracker>(InTargetUnits(controller[MController::valueSetting], plugin, controller));
    EnableIf(values.AddRow<MTracker>(InTargetUnits(controller[MController::maxValueSetting], plugin, controller)),
        isInterval);
    EnableIf(values.AddRow<MTracker>(MController::rangeSetting), std::not_fn(isInterval));
    values.Add(MController::rangeModeSetting);
    values.AddCheckBox(MController::invertSetting);
}

void ControllerEditor::AddNotes()
{
    MControl& section = AddSection("Notes", "Notes", noteControllersHelp, MMIDISetup::noteControllersSetting);
    const MLive<MNoteController> controller = AddTargets(section, "NoteControllers",
        settings.Part(&MControlSettings::noteControllers), learning.notes, MNoteController::noteSetting);

    MForm values(AddSmallPanel(section, "Values"), controller);
    values.Add(MNoteController::modeSetting);
    values.AddRow<MTracker>(InTargetUnits(controller[MNoteController::valueSetting], plugin, controller));
    values.AddRow<MTracker>(InTargetUnits(controller[MNoteController::maxValueSetting], plugin, controller));
}

void ControllerEditor::AddPresetSwitch()
{
    MControl& section
        = AddSection("PresetSwitchTrigger", "Preset switch trigger", presetSwitchHelp, MMIDISetup::presetSwitchSetting);
    auto learns = MakeSwitch([this] { return learning.presetSwitch; },
        [this](bool on) {
            EndFinishedLearning();
            learning.presetSwitch = on;
            OnLearningChanged();
        });
    AddSource(
        section, std::move(learns), setup[MMIDISetup::presetChannelSetting], setup[MMIDISetup::presetSourceSetting]);
}

void ControllerEditor::OnLearningChanged()
{
    const auto& [controllers, notes, presetSwitch] = learning;
    plugin.control.GetMIDI().isLearning = controllers.rows.any() || notes.rows.any() || presetSwitch;
    MLiveRound::NoteChange();
}

// Called when the user goes on to another row or another "Learn": the next knob must not replace what was learned.
void ControllerEditor::EndFinishedLearning()
{
    if (std::exchange(learning.controllers.haveLearned, false)) {
        learning.controllers.rows.reset();
        learning.presetSwitch = false;
    }
    if (std::exchange(learning.notes.haveLearned, false))
        learning.notes.rows.reset();
    OnLearningChanged();
}

void ControllerEditor::OnLearned(Learners& learners)
{
    learners.haveLearned = true;
    // Knobs must not stay dead while no "Learn" is lit.
    if (!learning.controllers.IsShown() && !learning.notes.IsShown() && !learning.presetSwitch)
        EndFinishedLearning();
}

void ControllerEditor::OnControllerLearned(const MOnMIDIParams& message)
{
    if (learning.controllers.rows.none() && !learning.presetSwitch)
        return;
    Learn(settings.Part(&MControlSettings::controllers), learning.controllers.rows, &MController::source, message);
    if (learning.presetSwitch)
        setup.Change([&](MMIDISetup& edited) {
            edited.presetSwitch.channel = message.channel;
            edited.presetSwitch.source = message.number;
        });
    OnLearned(learning.controllers);
}

void ControllerEditor::OnNoteLearned(const MOnMIDIParams& message)
{
    if (learning.notes.rows.none())
        return;
    Learn(settings.Part(&MControlSettings::noteControllers), learning.notes.rows, &MNoteController::note, message);
    OnLearned(learning.notes);
}

void ShowControllerEditor(
    MControl& inEditor, MAudioEffectPluginToAudioPluginAdapter& plugin, std::optional<int> learner)
{
    struct Holder final : MObject {
        MWindowSlot slot;
    };
    MControl& editor = inEditor.GetWindow();
    const std::vector<Holder*> holders = editor.GetOwnedObjects<Holder>();
    Holder& holder = holders.empty() ? editor.AddOwnedObject(std::make_unique<Holder>()) : *holders.front();
    holder.slot.Open<ControllerEditor>(editor, plugin, learner);
}
