#pragma once

#include "presets/MPresetManager.h"
#include "presets/MProgress.h"

// Shares presets with other users through the maker's server: it receives the server's presets, then sends those of the
// user that were never offered.
//
// The server numbers its presets with a rising "ExchangeIndex". The library's root holds the first number that is
// still new, so a received preset that the user deletes doesn't come back. In the library, received presets have the
// root's number of that time, offered ones have 0, and the others none.
class MPresetExchange {
public:
    static constexpr int intervalDays = 7;
    static constexpr int steps = 5; // the last position of the progress

    // The server is "host" or "host:port".
    MPresetExchange(MPresetManager& manager, const MString& server);

    // Whether the last attempt at an exchange is more than intervalDays ago.
    bool IsDue();

    // Returns how many presets were added. When it raises, the library is as it was, but for the time of the attempt.
    // The library isn't locked while the server is waited for.
    int Perform(MProgress& progress);

private:
    void Receive(MProgress& progress);
    void DropUnwantedPresets(std::int64_t firstNew, MProgress& progress);
    void Send(const MXMLElement& offer, MProgress& progress) const;
    int Keep(const MPresetFolder* offered);

    MPresetLibrary& library;
    const MPresetKind kind;
    const MString address;

    MString startTime;
    MXMLElement received;
    std::int64_t newIndex = 0;
};
