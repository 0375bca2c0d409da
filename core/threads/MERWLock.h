#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

enum class MLockMode { Read, Write };

// A recursive read/write lock: many threads may read, or one may write. A thread may take it again in either mode, and
// releases in reverse order. A reader that upgrades to writing gets its turn once all other readers have left or are
// upgrading too; those write one after the other, so what was read before may have changed by then.
class MERWLock {
public:
    // The time-out is in milliseconds; -1 waits without limit. Returns false when it has passed.
    bool Acquire(MLockMode mode, int timeout = -1);
    void Release(MLockMode mode);

private:
    // The locks of one thread. Entries exist only while they hold or want something.
    struct Holder {
        std::thread::id thread;
        int reads = 0;
        int writes = 0;
        bool wantsToWrite = false;
    };

    Holder& GetOwn();
    void DropIfIdle(Holder& holder);
    bool IsWritten() const;
    bool CanAcquire(const Holder& own, MLockMode mode) const;

    std::mutex guard;
    std::condition_variable changed;
    std::vector<Holder> holders;
    int waiting = 0;
};
