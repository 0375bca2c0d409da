#pragma once

#include "core/events/MOnNotifyParams.h"
#include "core/threads/MThread.h"

class MPresetManager;

// The exchange that runs by itself once a week, on its own thread: nobody waits for the server, and nothing is shown
// when it fails. It is cancelled with its manager.
class MWeeklyExchange final : public MThread {
public:
    explicit MWeeklyExchange(MPresetManager& manager)
        : manager(manager)
    {
    }
    ~MWeeklyExchange() override { Stop(); }

    // Starts it if the user has enabled it for this kind of preset and it is due.
    void StartIfDue();

    // Posted when presets have been added to the library.
    MEvent<MOnNotifyParams> onNews;

private:
    class Progress;

    int Thread() override;

    MPresetManager& manager;
};
