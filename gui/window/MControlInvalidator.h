#pragma once

#include "gui/window/MControlRef.h"

#include <atomic>

// Lets any thread ask for a control to be painted, even the audio thread: asking is one store. The GUI thread looks
// twenty times a second, so all requests in between make one picture. Made and destroyed on the GUI thread.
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
