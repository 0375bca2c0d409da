#pragma once

// What MLocker takes: anything that one thread can hold at a time. Objects of other modules may stand behind it, so it
// has these two operations and no more; nobody deletes an object through it.
class MSynchronizer {
public:
    // Milliseconds; -1 waits without limit, 0 only tries. 0 when acquired, anything else when not.
    virtual int Lock(int timeout) = 0;
    virtual void Unlock() = 0;

protected:
    ~MSynchronizer() = default;
};
