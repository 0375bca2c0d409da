#pragma once

#include "core/MGuard.h"
#include "gui/window/MControlRef.h"

#include <new>
#include <optional>
#include <vector>

// Shows the user what handlers raise, through MWindows::Services::showError.
class MErrorReporter {
public:
    // The cause for which the handler ran. An error from a timer is shown only once: it would recur, and the user could
    // never get past its message.
    enum class Cause { User, Timer };

    // Like MGuard, but also shows the error; returns false when the body raised. The message box belongs to the
    // control's window, or else to the one in front.
    template <typename Body>
    bool Guard(const char* operation, MControlRef control, Cause cause, Body&& body) noexcept
    {
        std::optional<MString> message;
        const bool result = MGuard(operation, false, [&] {
            try {
                return body();
            } catch (const MException& error) {
                message = error.GetMessage();
                return false;
            } catch (const std::bad_alloc&) {
                message = "Out of memory.";
                throw;
            }
        });
        if (message)
            MGuard(operation, [&] { Show(*message, control, cause); });
        return result;
    }

private:
    void Show(const MString& message, MControlRef control, Cause cause);

    std::vector<MString> onScreen;
    std::vector<MString> fromTimers;
};
