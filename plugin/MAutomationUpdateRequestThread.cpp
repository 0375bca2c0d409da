#include "plugin/MAutomationUpdateRequestThread.h"

#include "plugin/MEditorHolder.h"

MAutomationUpdateRequestThread::MAutomationUpdateRequestThread(MEditorHolder& editor)
    : editor(editor)
{
    request.Connect(this, &MAutomationUpdateRequestThread::OnUpdateRequest);
}

void MAutomationUpdateRequestThread::Begin()
{
    SetPriority(MThreadPriority::Lowest);
    Start();
}

void MAutomationUpdateRequestThread::End()
{
    Stop();
    request.ClearQueue();
    isRequested = false;
}

int MAutomationUpdateRequestThread::Thread()
{
    do {
        if (!isRequested && editor.IsOutOfDate()) {
            isRequested = true;
            request.Post({});
        }
    } while (Pause(100));
    return 0;
}

void MAutomationUpdateRequestThread::OnUpdateRequest(const MOnNotifyParams&)
{
    isRequested = false;
    editor.Update();
}
