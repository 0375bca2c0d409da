#pragma once

#include "core/events/MEventTarget.h"
#include "core/events/MOnNotifyParams.h"
#include "core/threads/MThread.h"

class MEditorHolder;

// Parameters change on many threads, controls only on the window thread. This one looks ten times a second whether the
// editor shows old values, and asks the window thread to update it: once, however long that takes to listen.
class MAutomationUpdateRequestThread final : public MEventTarget, public MThread {
public:
    explicit MAutomationUpdateRequestThread(MEditorHolder& editor);
    ~MAutomationUpdateRequestThread() override { Stop(); }

    // Window thread. A request that is still on its way goes with the thread.
    void Begin();
    void End();

private:
    int Thread() override;
    void OnUpdateRequest(const MOnNotifyParams& params);

    MEditorHolder& editor;
    MEvent<MOnNotifyParams> request;
    std::atomic<bool> isRequested = false;
};
