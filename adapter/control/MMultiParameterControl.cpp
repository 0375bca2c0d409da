#include "adapter/control/MMultiParameterControl.h"

#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "plugin/MAudioPlugin.h"

namespace {

// Record tags, which order the parameters for hosts.
enum RecordTag { ValueTag = 0, FirstLinkTag = 3, FurtherLinksTag = 71 };

} // namespace

// The multiparameter's own value.
class MMultiParameterControl::ValueParameter final : public MSettingParameter {
public:
    ValueParameter(MMultiParameterControl& owner, const MString& name)
        : MSettingParameter(
            owner.context, name, MMultiParameter::valueSetting, [&data = owner.data]() -> auto& { return data; })
        , owner(owner)
    {
    }

    double GetDefaultValue(int) const override
    {
        const MLocker held(context.lock);
        return owner.data.defaultValue;
    }
    MString GetValueTextFrom01(int, double value) const override
    {
        const MLocker held(context.lock);
        return owner.texts.FormatValue(value);
    }
    std::optional<double> ParseText(int, const MString& text) const override { return owner.ParseValue(text); }

private:
    void StoreValue(int, double value, bool silent) override
    {
        const MLocker held(context.lock);
        MSettingParameter::StoreValue(0, value, silent);
        // A short tap ends before the next block could notice the press.
        if (owner.data.mode == MMultiParameterMode::Trigger)
            owner.data.FollowValue();
        owner.ApplyValue();
    }

    MMultiParameterControl& owner;
};

// An end of the first link, shown in the units of its target.
class MMultiParameterControl::TargetParameter final : public MSettingParameter {
public:
    TargetParameter(MMultiParameterControl& owner, const MMultiParameterLink::MappingSetting& setting)
        : MSettingParameter(
            owner.context, setting.hostName, setting, [&data = owner.data]() -> auto& { return data.links[0].mapping; })
        , texts(owner.texts)
    {
    }

    MString GetValueTextFrom01(int, double value) const override
    {
        const MLocker held(context.lock);
        return texts.FormatTarget(value);
    }
    std::optional<double> ParseText(int, const MString& text) const override
    {
        const MLocker held(context.lock);
        return texts.ParseTarget(text);
    }

private:
    const MMultiParameterTexts& texts;
};

MMultiParameterControl::MMultiParameterControl(
    MAudioPlugin& plugin, MMultiParameter& data, const MSettingParameter::Context& context)
    : plugin(plugin)
    , data(data)
    , context(context)
    , texts(plugin, data)
{
}

void MMultiParameterControl::CreateParameters(int number)
{
    using Link = MMultiParameterLink;
    const MString name = Format("MultiParameter {0}", number);
    auto value = std::make_unique<ValueParameter>(*this, name);
    valueParameter = value.get();
    Add(std::move(value), {}, ValueTag);

    Add(std::make_unique<TargetParameter>(*this, Link::valueSetting), name, FirstLinkTag);
    Add(std::make_unique<TargetParameter>(*this, Link::maxValueSetting), name, FirstLinkTag);
    const auto add = [&](const auto& setting, const MString& prefix, RecordTag tag, auto find) {
        Add(std::make_unique<MSettingParameter>(context, prefix + setting.hostName, setting, find), name, tag);
    };
    add(
        Link::rangeSetting, {}, FirstLinkTag, [this]() -> auto& { return data.links[0].mapping; });
    add(
        MMultiParameter::switchTimeSetting, {}, FirstLinkTag, [this]() -> auto& { return data; });

    for (int link = 1; link < MMultiParameter::automatedLinks; ++link)
        for (const Link::MappingSetting* setting : Link::automated)
            add(
                *setting, Format("Parameter {0} ", link + 1), FurtherLinksTag,
                [ this, link ]() -> auto& { return data.GetAutomatedMapping(link); });
}

void MMultiParameterControl::Add(std::unique_ptr<MSettingParameter> parameter, const MString& idPrefix, int recordTag)
{
    parameter->idPrefix = idPrefix;
    parameter->recordTag = recordTag;
    // Random settings shall not move the knobs that the user has set up.
    parameter->isRandomizable = recordTag == FurtherLinksTag;
    plugin.AddAutomationAdapter(std::move(parameter));
}

void MMultiParameterControl::ApplyValue()
{
    const MLocker held(context.lock);
    if (isApplying || data.isLearning)
        return;
    // SetParameter never raises, so the flag needs no scope guard.
    isApplying = true;
    const double position = data.GetPosition();
    for (auto link = data.links.begin(); link != data.links.end(); ++link) {
        // Of several links to one target, only the last is applied. Applying each would multiply the work when
        // multiparameters move each other.
        const auto overrules
            = [&](const auto& later) { return later.isEnabled && later.target.index == link->target.index; };
        if (link->isEnabled && std::none_of(link + 1, data.links.end(), overrules))
            plugin.SetParameter(link->target.index, data.ComputeLinkValue(*link, position));
    }
    isApplying = false;
}

void MMultiParameterControl::SetValue(double value)
{
    valueParameter->SetValue(0, value);
    valueParameter->SendAllAutomation();
}

void MMultiParameterControl::Randomize(double amount)
{
    SetValue(SharedRandom::MovePosition(valueParameter->GetValue(0), amount));
}

void MMultiParameterControl::StartSwitch()
{
    {
        const MLocker held(context.lock);
        if (!data.IsButton())
            return;
        data.StartSwitch();
        context.changeCount.Count();
    }
    valueParameter->SendAllAutomation();
}

void MMultiParameterControl::StartRecording(MMultiParameter::OldLinks oldLinks)
{
    const MLocker held(context.lock);
    data.StartRecording(oldLinks);
    context.changeCount.Count();
}

void MMultiParameterControl::RecordParameterChange(int index, double value)
{
    const MLocker held(context.lock);
    if (!data.isLearning || index == valueParameter->firstIndex)
        return;
    data.RecordParameterChange({ plugin.GetParameterID(index), index }, value);
    context.changeCount.Count();
}

void MMultiParameterControl::CleanUpItems()
{
    const MLocker held(context.lock);
    data.CleanUpItems();
    context.changeCount.Count();
    // The ends of the first links are parameters, too.
    plugin.haveValuesChanged = true;
}

MString MMultiParameterControl::GetValueText() const
{
    const MLocker held(context.lock);
    return texts.GetValueText();
}

std::optional<double> MMultiParameterControl::ParseValue(const MString& text) const
{
    const MLocker held(context.lock);
    return texts.ParseValue(text);
}

bool MMultiParameterControl::PrepareSwitch()
{
    data.FollowValue();
    return data.IsSwitching();
}

void MMultiParameterControl::AdvanceSwitch(double seconds)
{
    if (!PrepareSwitch())
        return;
    data.AdvanceSwitch(seconds);
    context.changeCount.Count();
    ApplyValue();
}
