#include "platform/os/MSystemMutex.h"

#include <cerrno>
#include <ctime>
#include <pthread.h>

struct MSystemMutex::State {
    pthread_mutex_t mutex;
    ~State() { pthread_mutex_destroy(&mutex); }
};

MSystemMutex::MSystemMutex()
{
    pthread_mutexattr_t kind;
    pthread_mutexattr_init(&kind);
    pthread_mutexattr_settype(&kind, PTHREAD_MUTEX_RECURSIVE);
    pthread_mutexattr_setrobust(&kind, PTHREAD_MUTEX_ROBUST);
    auto created = std::make_unique<State>();
    if (pthread_mutex_init(&created->mutex, &kind) == 0)
        state = std::move(created);
    pthread_mutexattr_destroy(&kind);
}

MSystemMutex::~MSystemMutex() = default;

bool MSystemMutex::Lock(int timeout)
{
    if (!state)
        return false;
    int result;
    if (timeout < 0) {
        result = pthread_mutex_lock(&state->mutex);
    } else {
        timespec end;
        clock_gettime(CLOCK_REALTIME, &end);
        const long nanoseconds = end.tv_nsec + timeout % 1000 * 1000000L;
        end.tv_sec += timeout / 1000 + nanoseconds / 1000000000L;
        end.tv_nsec = nanoseconds % 1000000000L;
        result = pthread_mutex_timedlock(&state->mutex, &end);
    }
    if (result == EOWNERDEAD)
        result = pthread_mutex_consistent(&state->mutex);
    return result == 0;
}

void MSystemMutex::Unlock()
{
    if (state)
        pthread_mutex_unlock(&state->mutex);
}
