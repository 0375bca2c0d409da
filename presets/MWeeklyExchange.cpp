#include "presets/MWeeklyExchange.h"

#include "core/MGuard.h"
#include "io/MFileLock.h"
#include "plugin/MUserPreferences.h"
#include "presets/MPresetExchange.h"

// Shows nothing, and is cancelled when the thread is to stop.
class MWeeklyExchange::Progress final : public MProgress {
public:
    explicit Progress(MWeeklyExchange& thread)
        : thread(thread)
    {
    }

    void SetText(const MString&) override { }
    void SetPosition(int) override { }
    bool IsCancelled() const override { return !thread.Pause(0); }
    void Wait(int milliseconds) override { thread.Pause(milliseconds); }

private:
    MWeeklyExchange& thread;
};

void MWeeklyExchange::StartIfDue()
{
    MGuard("MWeeklyExchange::StartIfDue", [&] {
        if (!manager.kind.isExchanged || !MUserPreferences::IsOnlinePresetExchangeEnabled() || !Wait(0))
            return;
        const MString server = MUserPreferences::GetPresetExchangeServer();
        if (server.IsEmpty() || !MPresetExchange(manager, server).IsDue())
            return;
        Create();
        Start();
    });
}

int MWeeklyExchange::Thread()
{
    // Only one exchange at a time on this machine, or presets would be sent twice.
    const MFileLock alone(manager.library.GetPath() + ".exchange", 0);
    MPresetExchange exchange(manager, MUserPreferences::GetPresetExchangeServer());
    Progress progress(*this);
    if (exchange.IsDue() && exchange.Perform(progress) > 0)
        onNews.Post({});
    return 0;
}
