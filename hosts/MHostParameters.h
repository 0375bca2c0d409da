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

    // For the audio thread, after a block: all values to tell the host if the settings have changed as a whole, else
    // none.
    std::span<const double> TakeChangedValues();
    // Whether a value from the host only echoes TakeChangedValues: hosts may send those values back much later, from
    // their GUI thread. Only the first value that comes for a parameter can be an echo.
    bool TakeEcho(int index, double value);

    // Tells the host of a change that began in the plugin. A value that the host sends back for that parameter during
    // the call is ignored as an echo: it would overwrite the editor's next value.
    template <typename Tell>
    void Announce(int index, Tell&& tell)
    {
        if (index < 0 || index >= count)
            return;
        const auto kept = announced; // the host may remove the plugin meanwhile, and this object with it
        *kept = index;
        tell();
        *kept = -1;
    }

private:
    void ApplyWaiting();

    MAudioPlugin& plugin;
    const int count;
    std::vector<MWaitingValue> waiting;
    std::atomic<bool> anyWaiting = false;
    std::vector<double> changedValues;
    std::vector<MWaitingValue> expectedEchoes;
    const std::shared_ptr<std::atomic<int>> announced = std::make_shared<std::atomic<int>>(-1);
};
