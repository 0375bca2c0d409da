#include "hosts/MHostEdits.h"

#include "core/threads/MLocker.h"

void MHostEdits::Send(int index, const Calls& calls, bool isInGesture)
{
    const std::shared_ptr<State> kept = state;
    const auto open = [&] {
        const MLocker held(kept->lock);
        return kept->ends.try_emplace(index, calls.end).second;
    };
    const auto isOpen = [&] {
        const MLocker held(kept->lock);
        return kept->ends.contains(index);
    };
    if (open())
        calls.begin();
    if (isOpen())
        calls.perform();
    if (!isInGesture)
        EndAll(kept);
}

// Ends one edit at a time: if the host removes the plugin inside one of the calls, that ends the rest.
void MHostEdits::EndAll(std::shared_ptr<State> kept)
{
    const auto takeNext = [&] {
        const MLocker held(kept->lock);
        return kept->ends.empty() ? nullptr : std::move(kept->ends.extract(kept->ends.begin()).mapped());
    };
    while (const std::function<void()> end = takeNext())
        end();
}
