#include "engine/FilterKind.h"

#include "core/text/MFormat.h"

namespace ValtrixProcessorFilters {

namespace {

enum Trait { Resonant = 1, Gain = 2, Width = 4, WidthInPercent = 8, Order = 16, NewRow = 32 };

constexpr FilterKindTraits Describe(const char* name, int slopePerOrder, int traits)
{
    const auto has = [=](Trait trait) { return (traits & trait) != 0; };
    return { name, has(Resonant), slopePerOrder, has(Gain), has(Width), has(WidthInPercent), has(Order), has(NewRow) };
}

} // namespace

const FilterKindTraits& GetTraits(FilterKind kind)
{
    static constexpr FilterKindTraits traits[filterKindCount] = {
        Describe("Peak", 0, Gain | Width | NewRow),
        Describe("Band-shelf A", 12, Gain | Width | WidthInPercent | NewRow),
        Describe("Band-shelf B", 12, Gain | Width | WidthInPercent | Order),
        Describe("Low-shelf", 12, Gain | Width | WidthInPercent | NewRow),
        Describe("High-shelf", 12, Gain | Width | WidthInPercent),
        Describe("Low-slope", 0, Gain | NewRow),
        Describe("High-slope", 0, Gain),
        Describe("Low-pass", 12, Width | WidthInPercent | NewRow),
        Describe("High-pass", 12, Width | WidthInPercent),
        Describe("Band-pass", 12, Width | WidthInPercent | Order),
        Describe("Low-shelf", 0, Resonant | Gain | Width | NewRow),
        Describe("High-shelf", 0, Resonant | Gain | Width),
        Describe("Low-pass", 12, Resonant | Width | Order | NewRow),
        Describe("High-pass", 12, Resonant | Width | Order),
        Describe("Band-pass", 0, Resonant | Width | NewRow),
        Describe("Notch", 0, Resonant | Width),
        Describe("All-pass", 0, Resonant | Width | Order | NewRow),
    };
    return traits[static_cast<int>(kind)];
}

MString GetFilterKindName(FilterKind kind, const MString& separator)
{
    const FilterKindTraits& traits = GetTraits(kind);
    return traits.isResonant ? Format("{0}{1}(resonant)", traits.name, separator) : MString(traits.name);
}

MString GetFilterKindDescription(FilterKind kind, int order, const MString& separator)
{
    const FilterKindTraits& traits = GetTraits(kind);
    if (!traits.hasOrder || traits.slopePerOrder == 0)
        return GetFilterKindName(kind, separator);
    return Format(traits.isResonant ? "{0}{2}({1} dB/oct, resonant)" : "{0}{2}({1} dB/oct)", traits.name,
        traits.slopePerOrder * order, separator);
}

} // namespace ValtrixProcessorFilters
