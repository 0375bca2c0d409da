#include "adapter/special/MSpecialRecord.h"

#include "core/text/JoinWithDash.h"
#include "dsp/generator/MADSRComputer.h"
#include "dsp/generator/MSignalGeneratorComputer.h"

// Exposes a group of fields to hosts. No field adds or removes points, so copying the settings to the audio thread's
// copy allocates nothing here.
template <typename Record, typename Computer>
class MSpecialRecord<Record, Computer>::ParameterSpecialBase final : public MAutomationAdapter {
public:
    ParameterSpecialBase(MSpecialRecord& owner, MSpecialFieldGroup<Record> newGroup)
        : MAutomationAdapter(static_cast<int>(newGroup.fields.size()))
        , owner(owner)
        , group(std::move(newGroup))
    {
        const MSpecialNames& of = owner.names;
        groupName = JoinWithDash(JoinWithDash(JoinWithDash(of.category, of.subcategory), of.name), group.name);
        recordTag = std::max(of.recordTag, group.minimalRecordTag);
    }

    double GetValue(int index) const override { return PositionOf(index, Read(index)); }
    double GetDefaultValue(int index) const override { return PositionIn(owner.defaults, index); }
    MString GetName(int index) const override { return group.fields.at(index).name; }

    MString GetValueText(int index) const override
    {
        const std::optional<double> value = Read(index);
        return value ? ScaleOf(index).GetText(*value) : MString();
    }
    MString GetValueTextFrom01(int index, double position) const override
    {
        return ScaleOf(index).GetText(ScaleOf(index).ValueAt(position));
    }
    std::optional<double> ParseText(int index, const MString& text) const override
    {
        const std::optional<double> value = ScaleOf(index).Parse(text);
        return value ? std::optional(PositionOf(index, value)) : std::nullopt;
    }

    bool IsInterpolated(int) const override { return group.isInterpolated; }
    void SetInterpolating(int, bool on) override
    {
        if (on)
            return;
        const MLocker held(owner.effect.lock);
        owner.sounding = owner.settings;
        owner.isComputerStale = true;
    }
    void SetRampValue(int index, double position) override
    {
        const MLocker held(owner.effect.lock);
        if (const MSpecialField<Record>& field = group.fields.at(index); field.get(owner.sounding))
            field.set(owner.sounding, field.scale->ValueAt(position));
        owner.isComputerStale = true;
    }

    void Randomize(double amount) override
    {
        if (group.randomize == nullptr)
            return;
        const MLocker held(owner.effect.lock);
        group.randomize(owner.settings, amount);
        Publish();
    }

    void SendChanges(const Record& before, const Record& after) const
    {
        const auto hasChanged
            = [&](const MSpecialField<Record>& field) { return field.get(before) != field.get(after); };
        const bool hasDerived
            = std::ranges::any_of(group.fields, [&](const auto& field) { return field.derive && hasChanged(field); });
        for (int index = 0; index < count; ++index)
            if (const auto& field = group.fields[index]; hasChanged(field) && (field.derive || !hasDerived))
                SendAutomationValue(index, PositionIn(after, index));
    }

protected:
    void StoreValue(int index, double position, bool /*silent*/) override
    {
        const MLocker held(owner.effect.lock);
        const MSpecialField<Record>& field = group.fields.at(index);
        const std::optional<double> before = field.get(owner.settings);
        // Hosts resend values, also rounded to floats. That must not regenerate a shape that the user has drawn on
        // since.
        if (!before || (field.derive && std::abs(PositionOf(index, before) - position) < 1e-7))
            return;
        field.set(owner.settings, field.scale->ValueAt(position));
        if (field.derive)
            field.derive(owner.settings);
        Publish();
    }

private:
    const MSetting& ScaleOf(int index) const { return *group.fields.at(index).scale; }
    double PositionOf(int index, std::optional<double> value) const
    {
        return value ? ScaleOf(index).PositionOf(*value) : 0;
    }
    double PositionIn(const Record& record, int index) const
    {
        return PositionOf(index, group.fields.at(index).get(record));
    }

    std::optional<double> Read(int index) const
    {
        const MLocker held(owner.effect.lock);
        return group.fields.at(index).get(owner.settings);
    }

    void Publish()
    {
        owner.sounding = owner.settings;
        owner.NoteChange();
        owner.effect.OnParameterChange(-1);
    }

    MSpecialRecord& owner;
    const MSpecialFieldGroup<Record> group;
};

template <typename Record, typename Computer>
MSpecialRecord<Record, Computer>::MSpecialRecord(
    MPlugin& effect, MSpecialNames newNames, Record first, std::vector<MSpecialFieldGroup<Record>> groups)
    : names(std::move(newNames))
    , effect(effect)
    , defaults(std::move(first))
{
    Reserve(settings);
    for (MSpecialFieldGroup<Record>& group : groups)
        adapters.push_back(std::make_unique<ParameterSpecialBase>(*this, std::move(group)));
}

template <typename Record, typename Computer>
MSpecialRecord<Record, Computer>::~MSpecialRecord() = default;

template <typename Record, typename Computer>
std::vector<MAutomationAdapter*> MSpecialRecord<Record, Computer>::GetAdapters() const
{
    std::vector<MAutomationAdapter*> all;
    for (const auto& adapter : adapters)
        all.push_back(adapter.get());
    return all;
}

template <typename Record, typename Computer>
void MSpecialRecord<Record, Computer>::Change(const std::function<void(Record&)>& edit)
{
    // The old values, which may hold a long sample, are released after the lock.
    Record before = defaults, after = defaults, heard = defaults;
    {
        const MLocker held(effect.lock);
        after = settings;
        edit(after);
        before = heard = after;
        Reserve(after);
        std::swap(settings, before);
        std::swap(sounding, heard);
        NoteChange();
        effect.OnParameterChange(-1);
    }
    for (const auto& adapter : adapters)
        adapter->SendChanges(before, after);
}

template <typename Record, typename Computer>
void MSpecialRecord<Record, Computer>::Store(const MXMLDocument& document, MSettingsChange& change)
{
    const bool isStored = document.IsSaving() || document.GetElement().FindSubItem(names.identifier) != nullptr;
    Record stored = isStored ? Get() : defaults;
    if (isStored)
        stored.Store(document.GetSubItem(names.identifier));
    if (document.IsSaving())
        return;
    const MLocker held(effect.lock);
    Reserve(stored);
    change.Replace(settings) = stored;
    change.Replace(sounding) = stored;
    change.Add([this] { NoteChange(); });
}

template <typename Record, typename Computer>
void MSpecialRecord<Record, Computer>::NoteChange()
{
    isComputerStale = true;
    changeCount.Count();
    effect.NeedUpdate();
}

template <typename Record, typename Computer>
void MSpecialRecord<Record, Computer>::Reserve(const Record& record)
{
    if constexpr (std::is_same_v<Record, MEnvelope>)
        computer->Reserve(record.points.size());
    else
        computer->Reserve(record);
}

template class MSpecialRecord<MADSR, MADSRComputer>;
template class MSpecialRecord<MEnvelope, MEnvelopeComputer>;
template class MSpecialRecord<MSignalGenerator, MSignalGeneratorComputer>;
