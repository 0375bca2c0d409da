/*
 * Queues host events under a lock and hands them to the plugin while the processing lock is held
 * too. Sending queues first and then tries a delivery at once, so an event stays queued when
 * processing can't be locked in time.
 */
#include "hosts/MHostMIDI.h"

#include "core/MGuard.h"

static bool IsNote(const MHostMIDI::Event& event)
{
    // Masking with 0xE0 drops the channel and the on/off bit: 0x93 gives 0x80 and counts as a
    // note, 0xB0 gives 0xA0 and doesn't.
    const auto* message = std::get_if<MHostMIDI::Message>(&event);
    return message ? (message->bytes.status & 0xE0) == 0x80 : std::holds_alternative<MNoteEvent>(event);
}

MHostMIDI::MHostMIDI(MAudioPlugin& plugin)
    : plugin(plugin)
{
    waiting.reserve(1024);
}

void MHostMIDI::Send(const Event& event)
{
    // Deliver takes this lock again on the same thread, so it must be re-entrant.
    const MLocker held(lock);
    if (waiting.size() < waiting.capacity())
        waiting.push_back({ event, generation });
    anyWaiting = true;
    Deliver();
}

void MHostMIDI::Deliver()
{
    if (!anyWaiting)
        return;
    const MLocker held(lock);
    if (plugin.locks.processing.Lock(plugin.GetAudioTimeout()) != 0)
        return;
    // Outdated notes still pass, since a lost note-off would leave its note sounding.
    for (const Waiting& entry : waiting)
        if (entry.generation == generation || IsNote(entry.event))
            MGuard("MHostMIDI::Deliver", [&] { std::visit([this](const auto& event) { Apply(event); }, entry.event); });
    waiting.clear();
    anyWaiting = false;
    plugin.locks.processing.Unlock();
    // Offline, a program change has to be loaded before whatever the host sends next.
    if (plugin.isOffline)
        plugin.FinishRequests();
}

void MHostMIDI::Apply(const Message& message)
{
    plugin.ProcessMIDIEvent(message.sampleOffset, message.bytes);
}

void MHostMIDI::Apply(const MNoteEvent& note)
{
    plugin.ProcessNotePerform(note);
}

void MHostMIDI::Apply(const Controller& controller)
{
    const MMIDITime now{ 0, plugin.midiState.position };
    // Pitch bend is stretched to -1 to 1, so 0.5 becomes 0, the centre.
    constexpr int aftertouch = 128, pitchBend = 129;
    if (controller.number == aftertouch)
        plugin.ProcessAftertouch(now, 0, MMIDIListener::wholeChannel, controller.value);
    else if (controller.number == pitchBend)
        plugin.ProcessPitchBend(now, 0, controller.value * 2 - 1);
    else
        plugin.ProcessMIDIController(now, 0, controller.number, controller.value);
}
