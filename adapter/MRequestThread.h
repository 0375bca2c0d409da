#pragma once

#include "core/MGuard.h"
#include "core/threads/MThread.h"

#include <functional>

// Calls a function each time that it is woken.
class MRequestThread final : public MThread {
public:
    explicit MRequestThread(std::function<void()> serve)
        : serve(std::move(serve))
    {
    }
    ~MRequestThread() override { Stop(); }

private:
    int Thread() override
    {
        while (Pause(-1))
            MGuard("MRequestThread::Thread", serve);
        return 0;
    }

    const std::function<void()> serve;
};
