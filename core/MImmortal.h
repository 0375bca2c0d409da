#pragma once

#include <cstddef>
#include <new>
#include <utility>

// Holds a process-wide object that is made at its first use and never destroyed: destructors may still need it while
// the library is being unloaded or the process ends. Making it takes no memory of its own, so that a destructor may
// even be the first to use it.
//
//     static MImmortal<MLock> lock;
template <typename Object>
class MImmortal {
public:
    template <typename... Arguments>
    explicit MImmortal(Arguments&&... arguments)
        : object(new (place) Object(std::forward<Arguments>(arguments)...))
    {
    }
    MImmortal(const MImmortal&) = delete;
    MImmortal& operator=(const MImmortal&) = delete;

    Object& operator*() const { return *object; }

private:
    alignas(Object) std::byte place[sizeof(Object)];
    Object* const object;
};
