/*
 * Fills a table with sample parameters of different kinds and leaves the sound alone. The
 * constants describe values, and the constructor turns them into records, then adds kinds, names
 * and appearances. Parameter changes and the action merely append their indices to public lists,
 * where a caller can check what the editor set off.
 */
#include "tools/session/MSampleEffect.h"

#include "values/descriptions/TextCallbacks.h"

namespace {

// A setting takes its names as a function. The locals are static because the returned reference,
// and the span inside it, must stay valid after the return.
const MEnumNames& GetSlopes()
{
    static constexpr const char* names[] = { "Gentle", "Steep" };
    static constexpr MEnumNames slopes = { names };
    return slopes;
}

const MEnumNames& GetShapes()
{
    static constexpr const char* names[] = { "Tape", "Digital", "Tube" };
    static constexpr MEnumNames shapes = { names };
    return shapes;
}

using Kind = MSetting::Kind;
constexpr MSetting level = { .range = { -24, 24 }, .format = "{+0.2} dB", .help = "How loud it is." };
constexpr MSetting voices = { .kind = Kind::Integer, .range = { 1, 8 }, .defaultValue = 2 };
constexpr MSetting filter = { .kind = Kind::Switch, .defaultValue = true };
constexpr MSetting cutoff
    = { .range = { 20, 20000, MScale::FourthPower }, .defaultValue = 1000, .text = &FrequencyTextCallback };
constexpr MSetting slope = { .kind = Kind::Enumeration, .items = GetSlopes };
constexpr MSetting button = { .kind = Kind::Switch };
constexpr MSetting echoTime
    = { .range = { 0, 2, MScale::Square }, .defaultValue = 0.25, .text = &MillisecondsTextCallback };
// The default counts from 0, so 1 is "Digital".
constexpr MSetting shape = { .kind = Kind::Enumeration, .defaultValue = 1, .items = GetShapes };
constexpr MSetting quality = { .kind = Kind::Integer, .range = { 0, 10 }, .defaultValue = 5 };

} // namespace

MSampleEffect::MSampleEffect()
{
    // Each assignment replaces a whole record, so this comes before the names and flags below.
    // Stereo and Sync share one description. Filter, Echo, Clear and Title are missing here
    // because they need a kind of their own.
    for (const auto& [index, setting] :
        { std::pair(Level, &level), { Voices, &voices }, { Cutoff, &cutoff }, { Slope, &slope }, { Stereo, &button },
            { Time, &echoTime }, { Sync, &button }, { Shape, &shape }, { Quality, &quality } })
        records[index] = MPluginParameter(*setting);
    // This group has a switch as its value, while Echo below is a group without a setting.
    records[Filter] = MPluginParameter(filter, MPluginParameter::Kind::Group);
    records[Echo].kind = MPluginParameter::Kind::Group;
    records[Clear].kind = MPluginParameter::Kind::Action;
    records[Title].kind = MPluginParameter::Kind::Text;
    // The order must be that of Index, since the position alone links a name to its record. A name
    // too many won't compile, but one too few leaves a null pointer at the end.
    static constexpr const char* names[Count] = { "Level", "Voices", "Filter", "Cutoff", "Slope", "Stereo", "Echo",
        "Time", "Sync", "Shape", "Clear", "Title", "Quality" };
    for (int index = 0; index < Count; ++index)
        records[index].name = records[index].identifier = names[index];

    records[Level].appearance.boldLabel = true;
    records[Voices].appearance.switcher = true;
    records[Filter].group.presets = &filterPresets.presets;
    records[Echo].appearance.collapsableGroup = true;
    records[Echo].appearance.mainGroup[1] = true;
    records[Sync].appearance.captionButton = true;
    records[Shape].appearance.selector = true;
    records[Clear].automatable = false;
    // The action keeps a pointer to this object, so the effect must stay at its address as long as
    // the record can run it.
    records[Clear].action = [this](int index) { actions.push_back(index); };
    records[Quality].appearance.standardEditor = false;
    records[Quality].appearance.advancedEditor = true;

    description.parameters = records;
}
