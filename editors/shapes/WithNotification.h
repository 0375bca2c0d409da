#pragma once

#include "gui/window/MControl.h"
#include "gui/window/MControlRef.h"
#include "values/MLive.h"

// A handle to the same record. Every change made through it has the control post onNotify.
template <typename Record>
MLive<Record> WithNotification(const MLive<Record>& live, MControl& control)
{
    return MLive<Record>({ .changeCount = [live] { return live.GetRevision(); },
        .read = [live](Record& copy) { copy = *live; },
        .change =
            [live, announcer = MControlRef(&control)](const auto& edit) {
                live.Change(edit);
                if (announcer)
                    announcer->PostNotify();
            } });
}
