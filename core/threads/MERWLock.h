#pragma once

#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

enum class MLockMode { Read, Write };

// The lock of a window: many threads may read, or one may write. A thread may take it again in either mode, and give it
// back in the reverse order. A reader that asks to write gets its turn as soon as all other readers have left or ask to
// write as well; those write one after the other, so what was read before may have changed by then.
class MERWLock {
public:
    // Milliseconds; -1 waits without limit. False when the time has passed.
    bool Acquire(MLockMode mode, int timeout = -1);
    void Release(MLockMode mode);

private:
    // What one thread holds. Entries exist only while they hold or want something.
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
