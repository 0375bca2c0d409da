#pragma once

#include "gui/window/MControlRef.h"

#include <atomic>

// Lets any thread ask for a control to be painted, even the audio thread: a request is one atomic store. The GUI thread
// polls twenty times a second and paints once for all requests since. Made and destroyed on the GUI thread.
class MControlInvalidator {
public:
    static constexpr int interval = 50; // milliseconds

    explicit MControlInvalidator(MControl& control);
    ~MControlInvalidator();
    MControlInvalidator(const MControlInvalidator&) = delete;
    MControlInvalidator& operator=(const MControlInvalidator&) = delete;

    void InvalidateAll() { requested.store(true, std::memory_order_release); }

private:
    friend class MWindows;

    void Process();

    MControlRef control;
    std::atomic<bool> requested = false;
};
