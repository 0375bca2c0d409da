#include "engine/FilterKind.h"

#include "core/text/MFormat.h"

namespace ValtrixProcessorFilters {

const FilterKindTraits& GetTraits(FilterKind kind)
{
    static constexpr FilterKindTraits traits[filterKindCount] = {
        // name, resonant, slope, gain, width, in percent, order, starts a row
        { "Peak", false, 0, true, true, false, false, true },
        { "Band-shelf A", false, 12, true, true, true, false, true },
        { "Band-shelf B", false, 12, true, true, true, true, false },
        { "Low-shelf", false, 12, true, true, true, false, true },
        { "High-shelf", false, 12, true, true, true, false, false },
        { "Low-slope", false, 0, true, false, false, false, true },
        { "High-slope", false, 0, true, false, false, false, false },
        { "Low-pass", false, 12, false, true, true, false, true },
        { "High-pass", false, 12, false, true, true, false, false },
        { "Band-pass", false, 12, false, true, true, true, false },
        { "Low-shelf", true, 0, true, true, false, false, true },
        { "High-shelf", true, 0, true, true, false, false, false },
        { "Low-pass", true, 12, false, true, false, true, true },
        { "High-pass", true, 12, false, true, false, true, false },
        { "Band-pass", true, 0, false, true, false, false, true },
        { "Notch", true, 0, false, true, false, false, false },
        { "All-pass", true, 0, false, true, false, true, true },
    };
    return traits[static_cast<int>(kind)];
}

MString GetFilterKindDescription(FilterKind kind, int order, const MString& separator)
{
    const FilterKindTraits& traits = GetTraits(kind);
    if (!traits.hasOrder && !traits.isResonant)
        return traits.name;
    if (!traits.hasOrder)
        return Format("{0}{1}(resonant)", traits.name, separator);
    return Format(traits.isResonant ? "{0}{2}({1}, resonant dB/oct)" : "{0}{2}({1} dB/oct)", traits.name,
        traits.slopePerOrder * order, separator);
}

} // namespace ValtrixProcessorFilters
