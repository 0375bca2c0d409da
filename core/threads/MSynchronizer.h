#pragma once

// The interface of every lock that MLocker can take. Other modules implement it too, so it has these two operations and
// no more; nobody deletes an object through it.
class MSynchronizer {
public:
    // The time-out is in milliseconds; -1 waits without limit, 0 only tries. Returns 0 when the lock was acquired.
    virtual int Lock(int timeout) = 0;
    virtual void Unlock() = 0;

protected:
    ~MSynchronizer() = default;
};
