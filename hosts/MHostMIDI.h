#pragma once

#include "plugin/MAudioPlugin.h"

#include <atomic>
#include <variant>
#include <vector>

// MIDI on its way from the host into the plugin, which hears of it on the audio thread only. What comes while
// processing is prepared anew waits here, in its order, until the next block.
class MHostMIDI {
public:
    // MIDI controllers, aftertouch and pitch bend, for formats that make parameters of them.
    static constexpr int controllerCount = 130;

    struct Message {
        int sampleOffset;
        MMIDIMessage bytes;
    };
    struct Controller {
        int number;
        double value; // 0 to 1
    };
    using Event = std::variant<Message, MNoteEvent, Controller>;

    explicit MHostMIDI(MAudioPlugin& plugin);

    // For the audio thread. Send queues an event for the coming block; Deliver, called before each block, passes on
    // what waits.
    void Send(const Event& event);
    void Deliver();

    // Drops the waiting events, except notes, so that they can't change a state that is about to be loaded. For any
    // thread.
    void Outdate() { ++generation; }

private:
    struct Waiting {
        Event event;
        unsigned generation;
    };

    void Apply(const Message& message);
    void Apply(const MNoteEvent& note);
    void Apply(const Controller& controller);

    MAudioPlugin& plugin;
    MLock lock; // for hosts that send MIDI from a second thread of theirs
    std::vector<Waiting> waiting; // never grows: what doesn't fit is lost
    MShared<bool> anyWaiting;
    std::atomic<unsigned> generation = 0;
};
