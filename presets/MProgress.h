#pragma once

#include "core/MException.h"
#include "core/text/Translate.h"

// How far a long operation has come, shown for as long as the object lives, with a way for the user to cancel it.
class MProgress {
public:
    struct Setup {
        MString text;
        int last = 0; // positions run from 0 to this
        bool showsStatistics = false;
    };

    virtual ~MProgress() = default;

    virtual void SetText(const MString& text) = 0;
    virtual void SetPosition(int position) = 0;
    virtual bool IsCancelled() const = 0;
    // Waits while the GUI stays responsive, and returns at once when the user cancels. Anything may change meanwhile.
    virtual void Wait(int milliseconds) = 0;

    void CheckCancelled() const
    {
        if (IsCancelled())
            throw MException(Translate("Processing has been cancelled."));
    }
    // For operations that wait by themselves and call this meanwhile: MHTTPStream page([&] { progress.Refresh(); });
    void Refresh()
    {
        Wait(0);
        CheckCancelled();
    }
};
