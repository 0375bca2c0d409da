#pragma once

#include "core/text/MString.h"
#include "values/descriptions/MSettingOf.h"
#include "values/descriptions/TextCallbacks.h"

#include <functional>
#include <vector>

inline constexpr MSetting unsignedPercents = { .text = &PercentTextCallback };
inline constexpr MSetting signedPercents = { .range = { -1, 1 }, .text = &PercentTextCallback };

// One of the parameters as which hosts know a special parameter. Its functions run on the audio thread too.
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
    std::function<std::optional<double>(const Record&)> get; // nothing while the record lacks what it stands for
    std::function<void(Record&, double)> set;
    // Makes other fields anew after this one has changed. Hosts then record this one alone.
    void (*derive)(Record&) = nullptr;
};

// The parameters that one automation adapter serves.
template <typename Record>
struct MSpecialFieldGroup {
    const char* name = ""; // behind that of the special parameter
    int leastRecordTag = 0;
    bool isInterpolated = true;
    void (*randomize)(Record&, double amount) = nullptr;
    std::vector<MSpecialField<Record>> fields = {};
};
