#pragma once

#include "core/events/MEventTarget.h"
#include "core/events/MOnNotifyParams.h"
#include "core/threads/MThread.h"

class MEditorHolder;

// Parameters change on many threads, controls only on the GUI thread. This thread checks ten times a second whether
// the editor is out of date, and posts an update request; at most one is pending at a time.
class MAutomationUpdateRequestThread final : public MEventTarget, public MThread {
public:
    explicit MAutomationUpdateRequestThread(MEditorHolder& editor);
    ~MAutomationUpdateRequestThread() override { Stop(); }

    // Start and stop the thread, from the GUI thread. End drops a pending request.
    void Begin();
    void End();

private:
    int Thread() override;
    void OnUpdateRequest(const MOnNotifyParams& params);

    MEditorHolder& editor;
    MEvent<MOnNotifyParams> request;
    std::atomic<bool> isRequested = false;
};
