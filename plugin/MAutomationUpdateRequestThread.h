#pragma once

#include "core/events/MEventTarget.h"
#include "core/events/MOnNotifyParams.h"
#include "core/threads/MThread.h"

class MAudioPluginAutomation;

// Parameters change on many threads, controls only on the window thread. This one looks ten times a second whether the
// editor shows old values, and asks the window thread to update it.
class MAutomationUpdateRequestThread final : public MEventTarget, public MThread {
public:
    explicit MAutomationUpdateRequestThread(MAudioPluginAutomation& plugin);
    ~MAutomationUpdateRequestThread() override { Stop(); }

private:
    int Thread() override;
    void OnUpdateRequest(const MOnNotifyParams& params);

    MAudioPluginAutomation& plugin;
    MEvent<MOnNotifyParams> request;
};
