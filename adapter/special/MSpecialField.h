#pragma once

#include "core/text/MString.h"
#include "values/descriptions/MSettingOf.h"
#include "values/descriptions/TextCallbacks.h"

#include <functional>
#include <vector>

inline constexpr MSetting unsignedPercents = { .text = &PercentTextCallback };
inline constexpr MSetting signedPercents = { .range = { -1, 1 }, .text = &PercentTextCallback };

// One of the host parameters that a special parameter is made of. Its functions also run on the audio thread.
template <typename Record>
struct MSpecialField {
    static MSpecialField Of(const MSettingOf<Record>& setting) { return Of(setting, setting.hostName, setting); }
    static MSpecialField Of(const MSettingOf<Record>& setting, MString name, const MSetting& scale)
    {
        return { std::move(name), &scale, [&setting](const Record& record) { return setting.Get(record); },
            [&setting](Record& record, double value) { setting.Set(record, value); } };
    }

    MString name;
    const MSetting* scale; // for the range and the texts
    // Reads the field; nothing while the record lacks it, as a curve may lack its fifth point.
    std::function<std::optional<double>(const Record&)> get;
    std::function<void(Record&, double)> set;
    // Recomputes dependent fields after this one has changed. Hosts then record only this one.
    void (*derive)(Record&) = nullptr;
};

// The parameters that one automation adapter serves.
template <typename Record>
struct MSpecialFieldGroup {
    const char* name = ""; // appended to the name of the special parameter
    int minimalRecordTag = 0;
    bool isInterpolated = true;
    void (*randomize)(Record&, double amount) = nullptr;
    std::vector<MSpecialField<Record>> fields = {};
};
