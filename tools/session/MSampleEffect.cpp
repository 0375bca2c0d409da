#include "tools/session/MSampleEffect.h"

#include "values/descriptions/TextCallbacks.h"

MSampleEffect::MSampleEffect()
{
    using Kind = MPluginParameter::Kind;
    static constexpr const char* names[Count] = { "Level", "Voices", "Filter", "Cutoff", "Slope", "Stereo", "Echo",
        "Time", "Sync", "Shape", "Clear", "Title", "Quality" };
    static constexpr const char *slopes[] = { "Gentle", "Steep" }, *shapes[] = { "Tape", "Digital", "Tube" };
    for (int index = 0; index < Count; ++index)
        records[index].name = records[index].identifier = names[index];

    records[Level].SetReal(-24, 24, 0);
    records[Level].displayFormat = "{+0.2} dB";
    records[Level].help = "How loud it is.";
    records[Level].appearance.boldLabel = true;
    records[Voices].SetInteger(1, 8, 2);
    records[Voices].appearance.switcher = true;

    records[Filter].kind = Kind::Group;
    records[Filter].group = { .defaultValue = true, .value = &isFilterOn, .presets = &filterPresets.presets };
    records[Cutoff].SetReal(20, 20000, 1000, MScale::FourthPower);
    records[Cutoff].textHandler = &FrequencyTextCallback;
    records[Slope].SetEnumeration(slopes, 0);
    records[Stereo].SetSwitch(false);

    records[Echo].kind = Kind::Group;
    records[Echo].appearance.collapsableGroup = true;
    records[Echo].appearance.mainGroup[1] = true;
    records[Time].SetReal(0, 2, 0.25, MScale::Square);
    records[Time].textHandler = &MillisecondsTextCallback;
    records[Sync].SetSwitch(false);
    records[Sync].appearance.captionButton = true;
    records[Shape].SetEnumeration(shapes, 1);
    records[Shape].appearance.selector = true;
    records[Clear].kind = Kind::Action;
    records[Clear].automatable = false;
    records[Clear].action = [this](int index) { actions.push_back(index); };
    records[Title].kind = Kind::Text;
    records[Quality].SetInteger(0, 10, 5);
    records[Quality].appearance.standardEditor = false;
    records[Quality].appearance.advancedEditor = true;

    description.parameters = records;
}
