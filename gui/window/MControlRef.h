#pragma once

#include <cstdint>

class MControl;

// A weak reference to a control, by its id: it becomes null when the control is destroyed. Ids are never used again.
// Whatever may outlive a control holds one of these: messages, timers, and code that goes on after it has called a
// handler. GUI thread only.
class MControlRef {
public:
    using Id = std::uintptr_t;

    MControlRef() = default;
    MControlRef(const MControl* control);
    // Any number is safe here: one that is no living control's id gives a null reference.
    static MControlRef FromId(Id id);

    Id GetId() const { return id; }
    MControl* Get() const;
    MControl* operator->() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }
    bool operator==(const MControlRef&) const = default;

private:
    friend class MControl;

    static Id Register(MControl& control);
    static void Unregister(Id id);

    Id id = 0;
};
