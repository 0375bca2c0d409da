#include "adapter/control/MMIDIControl.h"

#include "core/text/MFormat.h"
#include "plugin/MAudioPlugin.h"

namespace {

// Stands for a channel that is not known. It moves the controllers of every channel, and is learned as 0, "All".
constexpr int unknownChannel = -1;

bool IsChannel(int wanted, int channel)
{
    return wanted == 0 || channel == unknownChannel || wanted == channel + 1;
}

} // namespace

MMIDIControl::MMIDIControl(MAudioPlugin& plugin, MControlSettings& settings, const MSettingParameter::Context& context)
    : plugin(plugin)
    , settings(settings)
    , context(context)
{
    plugin.editor.onUpdate.Connect(this, &MMIDIControl::SendReports);
}

void MMIDIControl::CreateParameters()
{
    const auto create = [this](auto& controllers, const MString& idPrefix, const MString& pattern) {
        int number = 0;
        for (auto& controller : controllers) {
            const MString prefix = Format(pattern, ++number);
            const auto find = [&controller]() -> auto&
            {
                return controller;
            };
            for (const auto* setting : controller.automated) {
                auto parameter
                    = std::make_unique<MSettingParameter>(context, prefix + setting->hostName, *setting, find);
                parameter->idPrefix = idPrefix;
                parameter->recordTag = 73;
                plugin.AddAutomationAdapter(std::move(parameter));
            }
        }
    };
    create(settings.controllers, "MIDI controllers", "Controller {0} ");
    create(settings.noteControllers, "MIDI note controllers", "Note controller {0} ");
}

int MMIDIControl::GetControllerChannel(int channel) const
{
    return plugin.midiState.hasControllerChannels ? channel : unknownChannel;
}

bool MMIDIControl::ProcessMIDIController(const MMIDITime&, int channel, int controller, double value)
{
    ProcessSource(GetControllerChannel(channel), controller, value);
    return true;
}

void MMIDIControl::ProcessAftertouch(const MMIDITime&, int channel, int /*note*/, double pressure)
{
    ProcessSource(GetControllerChannel(channel), MController::Aftertouch, pressure);
}

void MMIDIControl::ProcessPitchBend(const MMIDITime&, int channel, double bend)
{
    channel = GetControllerChannel(channel);
    ProcessSource(channel, MController::PitchBend, (bend + 1) / 2);
    if (channel == unknownChannel)
        bends.fill(bend);
    else
        bends.at(channel) = bend;
    if (!setup.noteControllersEnabled)
        return;
    const MLocker held(context.lock);
    for (const MNoteController& controller : settings.noteControllers)
        if (controller.isEnabled && IsChannel(controller.channel, channel) && controller.FollowsPitch())
            if (const auto& last = GetLastNote(controller);
                last && channelsWithNotes.test(last->channel) && IsChannel(last->channel + 1, channel))
                MoveTarget(controller.target, controller.MapPitch(last->note + bend));
}

void MMIDIControl::ProcessNote(const MNoteEvent& event)
{
    for (const int source : { MController::VelocityOnAndOff, MController::VelocityOn }) {
        if (source == MController::VelocityOn && !event.on)
            continue;
        ApplyMIDIControllers(event.channel, source, event.velocity);
        if (IsPresetSwitch(event.channel, source))
            StepPresets(1);
    }
    Report(onMIDIController, event.channel, MController::VelocityOn);
    ApplyNoteControllers(event);
    Report(onMIDINote, event.channel, event.note);
}

void MMIDIControl::ProcessSource(int channel, int source, double value)
{
    ApplyMIDIControllers(channel, source, value);
    if (IsPresetSwitch(channel, source))
        CheckPresetSwitchTrigger(value);
    Report(onMIDIController, channel, source);
}

void MMIDIControl::ApplyMIDIControllers(int channel, int source, double value)
{
    if (!setup.controllersEnabled || std::isnan(value))
        return;
    const MLocker held(context.lock);
    for (const MController& controller : settings.controllers)
        if (controller.isEnabled && controller.source == source && IsChannel(controller.channel, channel))
            MoveTarget(controller.target, controller.mapping.MapValueRange(MRange::ClampPosition(value)));
}

bool MMIDIControl::IsPresetSwitch(int channel, int source) const
{
    const auto& wanted = setup.presetSwitch;
    return wanted.isEnabled && wanted.source == source && IsChannel(wanted.channel, channel);
}

// One step each time that the controller enters its lowest or its highest third.
void MMIDIControl::CheckPresetSwitchTrigger(double value)
{
    constexpr double low = 1.0 / 3, high = 2.0 / 3;
    if (lastSwitchValue >= low && value < low)
        StepPresets(-1);
    else if (lastSwitchValue < high && value >= high)
        StepPresets(1);
    // A pedal that is held until learning is over has made no step, so letting it go makes none either: nothing
    // compares with NaN.
    lastSwitchValue = isLearning && value >= high ? std::nan("") : value;
}

void MMIDIControl::ApplyNoteControllers(const MNoteEvent& event)
{
    if (!setup.noteControllersEnabled)
        return;
    const MLocker held(context.lock);
    // Counting beginnings and ends here would go wrong: a note that the pedal holds ends twice.
    channelsWithNotes.set(event.channel, event.channelNoteCount > 0);
    for (const MNoteController& controller : settings.noteControllers)
        if (controller.isEnabled && IsChannel(controller.channel, event.channel))
            ApplyNote(controller, event);
}

void MMIDIControl::ApplyNote(const MNoteController& controller, const MNoteEvent& event)
{
    if (controller.FollowsPitch()) {
        if (!event.on)
            return;
        GetLastNote(controller) = { event.channel, event.note };
        MoveTarget(controller.target, controller.MapPitch(event.note + bends.at(event.channel)));
    } else if (controller.IsKey(event.note) && (event.on || !controller.Toggles())) {
        // A switch goes to the farther end, so it also returns when both ends lie in the same half of the range.
        const double now = plugin.GetParameter(controller.target.index);
        const bool isNearMinimum = std::abs(now - controller.value) < std::abs(now - controller.maxValue);
        const bool goesUp = controller.Toggles() ? isNearMinimum : event.on;
        MoveTarget(controller.target, goesUp ? controller.maxValue : controller.value);
    }
}

void MMIDIControl::MoveTarget(const MParameterTarget& target, double value)
{
    if (!isLearning)
        plugin.SetParameter(target.index, value);
}

void MMIDIControl::StepPresets(int steps)
{
    if (!isLearning)
        stepPresets(steps);
}

void MMIDIControl::Report(MEvent<MOnMIDIParams>& event, int channel, int number)
{
    if (!plugin.editor.IsOpen())
        return;
    // Posting the event would take memory, and a lock that all windows of the process share.
    const MLocker held(context.lock);
    if (reports.count < reports.items.size())
        reports.items[reports.count++] = { &event, { .channel = channel + 1, .number = number } };
    plugin.editor.RequestUpdate();
}

void MMIDIControl::SendReports(const MOnNotifyParams&)
{
    const Reports taken = [this] {
        const MLocker held(context.lock);
        return std::exchange(reports, {});
    }();
    for (const auto& [event, params] : std::span(taken.items).first(taken.count))
        event->Send(params);
}
