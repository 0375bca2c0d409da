/*
 * Maps the host's flat parameter indices to settings of the equalizer's bands: the quotient by
 * parametersPerBand picks the band and the remainder the setting, so that index 25 is setting 3 of
 * band 2, both counted from 0. knownValues holds what the host last knew of each parameter.
 * StoreValue and RememberValues bring it up to date, and SendChanges reports whatever differs from
 * it.
 */
#include "engine/BandAutomationAdapter.h"

#include "core/text/MFormat.h"
#include "core/threads/MLocker.h"

using ValtrixProcessorFilters::FilterType;
using ValtrixProcessorFilters::filterTypeCount;

BandAutomationAdapter::BandAutomationAdapter(MPlugin& effect, MEqualizerBase& model)
    : MAutomationAdapter(MEqualizerBase::bandCount * parametersPerBand)
    , effect(effect)
    , model(model)
{
    RememberValues();
}

double BandAutomationAdapter::GetValue(int index) const
{
    const MLocker held(effect.lock);
    return GetSetting(index).GetPosition(GetBand(index));
}

double BandAutomationAdapter::GetDefaultValue(int index) const
{
    // The defaults differ by band: each has its own frequency, and only one of them is on.
    return GetSetting(index).GetPosition(MEqualizerBase().bands[index / parametersPerBand]);
}

void BandAutomationAdapter::StoreValue(int index, double value, bool /*silent*/)
{
    {
        // GetValue takes the same lock again, so the lock has to be recursive. The position is
        // read back instead of keeping `value`, because a setting may not return exactly what it
        // was given, and SendChanges would then report the host's own change back to it.
        const MLocker held(effect.lock);
        GetSetting(index).SetPosition(GetBand(index), value);
        knownValues[index] = GetValue(index);
    }
    effect.NeedUpdate();
}

MString BandAutomationAdapter::GetName(int index) const
{
    const int band = index / parametersPerBand + 1;
    return Format("Equalizer band {0} - {1} {2}", band, GetSetting(index).hostName, band);
}

MString BandAutomationAdapter::GetValueText(int index) const
{
    return GetValueTextFrom01(index, GetValue(index));
}

MString BandAutomationAdapter::GetValueTextFrom01(int index, double position) const
{
    const BandSetting& setting = GetSetting(index);
    const double value = setting.ValueAt(position);
    // Settings are told apart by address, as the table holds pointers to them. The type needs a
    // path of its own because its text also depends on the band's order.
    if (&setting == &BandSettings::type)
        return GetTypeText(index, static_cast<int>(value));
    // Hosts let users edit the text, so it is as exact as that of documents.
    return setting.storedText ? setting.storedText->GetText(value) : setting.GetText(value);
}

MString BandAutomationAdapter::GetTypeText(int index, int type) const
{
    const MLocker held(effect.lock);
    // The order is stored one lower than it is described: 3 is passed on as 4.
    return GetFilterTypeDescription(static_cast<FilterType>(type), GetBand(index).order + 1, " ");
}

std::optional<double> BandAutomationAdapter::ParseValue(int index, const MString& text) const
{
    if (&GetSetting(index) != &BandSettings::type)
        return GetSetting(index).Parse(text);
    // There is no parser for type names, so the text is compared with the description of each type
    // at the band's present order. The loop's index is the value itself.
    for (int type = 0; type < filterTypeCount; ++type)
        if (text.EqualsNoCase(GetTypeText(index, type)))
            return type;
    return std::nullopt;
}

std::optional<double> BandAutomationAdapter::ParseText(int index, const MString& text) const
{
    const std::optional<double> value = ParseValue(index, text);
    return value ? std::optional(GetSetting(index).PositionOf(*value)) : std::nullopt;
}

void BandAutomationAdapter::RememberValues()
{
    for (int index = 0; index < count; ++index)
        knownValues[index] = GetValue(index);
}

void BandAutomationAdapter::SendChanges()
{
    // Compared under the lock, or a value that the host sets meanwhile would be taken for the user's.
    const auto takeChange = [&](int index) -> std::optional<double> {
        const MLocker held(effect.lock);
        const double value = GetValue(index);
        // Exact comparison works here, since both numbers come from the same calculation in
        // GetValue, and an untouched setting gives the same result twice.
        if (value == knownValues[index])
            return std::nullopt;
        knownValues[index] = value;
        return value;
    };
    // The lock is released when takeChange returns, so the host is called without it. The value is
    // already marked as known by then, and each change is sent once.
    for (int index = 0; index < count; ++index)
        if (const std::optional<double> value = takeChange(index))
            SendAutomationValue(index, *value);
}
