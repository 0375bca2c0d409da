#include "plugin/MAutomationUpdateRequestThread.h"

#include "plugin/MAudioPluginAutomation.h"

MAutomationUpdateRequestThread::MAutomationUpdateRequestThread(MAudioPluginAutomation& plugin)
    : plugin(plugin)
{
    request.Connect(this, &MAutomationUpdateRequestThread::OnUpdateRequest);
}

int MAutomationUpdateRequestThread::Thread()
{
    do {
        if (plugin.IsEditorOutOfDate()) {
            MEventProcessor& processor = MEventProcessor::GetGlobal();
            request.Post(processor, {});
            processor.Wake();
        }
    } while (Pause(100));
    return 0;
}

void MAutomationUpdateRequestThread::OnUpdateRequest(const MOnNotifyParams&)
{
    plugin.UpdateEditorControls();
}
