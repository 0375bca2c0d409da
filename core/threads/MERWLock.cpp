#include "core/threads/MERWLock.h"

#include <algorithm>
#include <chrono>

MERWLock::Holder& MERWLock::GetOwn()
{
    const std::thread::id thread = std::this_thread::get_id();
    for (Holder& holder : holders)
        if (holder.thread == thread)
            return holder;
    return holders.emplace_back(Holder{ thread });
}

void MERWLock::DropIfIdle(Holder& holder)
{
    if (holder.reads == 0 && holder.writes == 0) {
        holder = holders.back();
        holders.pop_back();
    }
}

bool MERWLock::IsWritten() const
{
    return std::any_of(holders.begin(), holders.end(), [](const Holder& holder) { return holder.writes > 0; });
}

bool MERWLock::CanAcquire(const Holder& own, MLockMode mode) const
{
    if (mode == MLockMode::Write)
        return std::all_of(holders.begin(), holders.end(), [&](const Holder& other) {
            return &other == &own || (other.writes == 0 && (other.reads == 0 || other.wantsToWrite));
        });
    // Waiting writers hold new readers back, never a thread that is inside already.
    return own.reads > 0 || own.writes > 0 || std::all_of(holders.begin(), holders.end(), [](const Holder& other) {
        return other.writes == 0 && !other.wantsToWrite;
    });
}

bool MERWLock::Acquire(MLockMode mode, int timeout)
{
    std::unique_lock held(guard);
    Holder* own = &GetOwn();
    own->wantsToWrite = mode == MLockMode::Write;
    bool acquired = CanAcquire(*own, mode);
    if (!acquired) {
        const auto canAcquire = [&] { return CanAcquire(GetOwn(), mode); };
        ++waiting;
        if (timeout < 0) {
            changed.wait(held, canAcquire);
            acquired = true;
        } else {
            acquired = changed.wait_for(held, std::chrono::milliseconds(timeout), canAcquire);
            // A reader whose upgrade has timed out keeps its read lock, so it has to wait until no other thread is
            // writing.
            if (!acquired && GetOwn().reads > 0)
                changed.wait(held, [this] { return !IsWritten(); });
        }
        --waiting;
        own = &GetOwn(); // other holders came and went meanwhile, so look the entry up again
    }

    own->wantsToWrite = false;
    if (acquired) {
        ++(mode == MLockMode::Write ? own->writes : own->reads);
    } else {
        DropIfIdle(*own);
        changed.notify_all(); // readers may have waited for this writer
    }
    return acquired;
}

void MERWLock::Release(MLockMode mode)
{
    std::lock_guard held(guard);
    Holder& own = GetOwn();
    --(mode == MLockMode::Write ? own.writes : own.reads);
    DropIfIdle(own);
    if (waiting > 0)
        changed.notify_all();
}
