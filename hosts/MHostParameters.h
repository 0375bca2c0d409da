#pragma once

#include "hosts/MWaitingValue.h"
#include "plugin/MAudioPlugin.h"

#include <atomic>
#include <memory>
#include <span>
#include <vector>

// Parameter values on their way from the host into the plugin. Hosts set them on any thread, most of all on the audio
// thread, which must not wait while processing is prepared anew. A value that the plugin can't take at once stays here
// until the next block, and hosts read it back from here.
class MHostParameters {
public:
    explicit MHostParameters(MAudioPlugin& plugin);

    int GetCount() const { return count; }
    void Set(int index, double value);
    double Get(int index) const;
    MString GetText(int index) const;

    // Applies the waiting values unless processing is being prepared. The audio thread calls it before a block.
    void Deliver();
    // Applies the waiting values, blocking if need be. Call it before settings are saved or loaded as a whole.
    void DeliverAll();

    // Whether the host has this value already, because it has set it, was told of it, or has loaded it.
    bool IsKnown(int index, double value) const;
    // Call it when a state has been loaded: hosts then ask for all values.
    void NoteAllKnown();

    struct Change {
        int index;
        double value;
    };
    // For the audio thread, after a block: if the settings have changed as a whole, the values that the host doesn't
    // know yet.
    std::span<const Change> TakeChangedValues();
    // Whether a value from the host only echoes TakeChangedValues: hosts may send those values back much later, from
    // their GUI thread. Only the first value that comes for a parameter can be an echo.
    bool TakeEcho(int index, double value);

    // Tells the host of a change that began in the plugin. A value that the host sends back for that parameter during
    // the call is ignored as an echo: it would overwrite the editor's next value.
    template <typename Tell>
    void Announce(int index, double value, Tell&& tell)
    {
        if (index < 0 || index >= count)
            return;
        known[index] = value;
        expectedEchoes[index].Take(); // from here on, the value from before is what the host's undo sends
        const auto kept = announced; // the host may remove the plugin meanwhile, and this object with it
        *kept = index;
        tell();
        *kept = -1;
    }

private:
    void Apply(int index, double value);
    void ApplyWaiting();

    MAudioPlugin& plugin;
    const int count;
    std::vector<MWaitingValue> waiting;
    std::atomic<bool> anyWaiting = false;
    std::vector<std::atomic<double>> known; // what the host takes each value for
    std::vector<Change> changes; // never grows beyond the count
    std::vector<MWaitingValue> expectedEchoes;
    const std::shared_ptr<std::atomic<int>> announced = std::make_shared<std::atomic<int>>(-1);
};
