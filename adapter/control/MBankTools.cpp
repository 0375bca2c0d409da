#include "adapter/control/MBankTools.h"

#include "adapter/MOutputGainMatcher.h"
#include "adapter/MPluginCopy.h"
#include "core/MoveItem.h"
#include "core/RoundHalfUp.h"
#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "values/parameters/ParameterBase.h"

#include <numeric>

MBankTools::MBankTools(MAudioEffectPluginToAudioPluginAdapter& plugin, int multiParameter)
    : plugin(plugin)
    , index(multiParameter)
{
}

int MBankTools::GetIndicatorLevel(const MMultiParameter& multiParameter, int bank)
{
    const double place = (multiParameter.bankCount - 1) * multiParameter.value;
    const int before = static_cast<int>(place);
    const int share = static_cast<int>(RoundHalfUp((place - before) * 255));
    return bank == before ? 255 - share : bank == before + 1 ? share : 0;
}

MMultiParameter MBankTools::Read() const
{
    return plugin.control.GetSettings().multiParameters[index];
}

void MBankTools::Change(const std::function<void(MMultiParameter&)>& change) const
{
    plugin.control.Change([&](MControlSettings& settings) { change(settings.multiParameters[index]); });
}

void MBankTools::ApplyValue() const
{
    plugin.control.GetMultiParameter(index).ApplyValue();
}

void MBankTools::LoadBank(int bank) const
{
    plugin.control.GetMultiParameter(index).SetValue(bank / (Read().bankCount - 1.0));
}

void MBankTools::SaveBank(int bank) const
{
    Change([&](MMultiParameter& data) {
        for (MMultiParameterLink& link : data.links)
            if (!link.target.IsNone())
                link.banks.at(bank) = static_cast<float>(plugin.GetParameter(link.target.index));
    });
}

void MBankTools::RandomizeBank(int bank) const
{
    const auto copy = std::make_unique<MPluginCopy>(plugin);
    // The fewer presets there are to breed from, the more often plain random settings are used instead.
    const int variety = copy->plugin.GenerateRandomSettingsSmart();
    if (variety == 0 || SharedRandom::DrawIndex(variety) == 0)
        copy->plugin.GenerateRandomSettings(1);

    std::vector<float> values(plugin.GetParameterCount());
    for (int parameter = 0; parameter < std::ssize(values); ++parameter)
        values[parameter] = static_cast<float>(copy->GetParameter(parameter));
    Change([&](MMultiParameter& data) {
        for (MMultiParameterLink& link : data.links)
            if (!link.target.IsNone())
                link.banks.at(bank) = values.at(link.target.index);
    });
    LoadBank(bank);
}

void MBankTools::MoveBank(int from, int to) const
{
    Change([=](MMultiParameter& data) {
        for (MMultiParameterLink& link : data.links)
            MoveItem(std::span(link.banks).first(data.bankCount), from, to);
    });
    LoadBank(to);
}

void MBankTools::SortBanks(int link, Order order) const
{
    Change([=](MMultiParameter& data) {
        if (link < 0 || link >= std::ssize(data.links))
            return;
        const auto keys = data.links[link].banks;
        std::vector<int> sources(data.bankCount);
        std::iota(sources.begin(), sources.end(), 0);
        std::ranges::stable_sort(
            sources, {}, [&](int bank) { return order == Order::Increasing ? keys[bank] : -keys[bank]; });
        for (MMultiParameterLink& each : data.links)
            std::ranges::transform(sources, each.banks.begin(), [old = each.banks](int bank) { return old[bank]; });
    });
    ApplyValue();
}

void MBankTools::ReverseBanks() const
{
    Change([](MMultiParameter& data) {
        for (MMultiParameterLink& link : data.links)
            std::reverse(link.banks.begin(), link.banks.begin() + data.bankCount);
    });
    ApplyValue();
}

int MBankTools::FindGain() const
{
    const std::span records = plugin.GetEffect().description.parameters;
    for (const MAutomationAdapter* adapter : plugin.GetAutomationAdapters())
        if (const auto parameter = dynamic_cast<const ParameterBase*>(adapter);
            parameter != nullptr && !parameter->temporary && records[parameter->GetRecordIndex()].isGain)
            return parameter->firstIndex;
    return -1;
}

void MBankTools::MatchGains(MPresetDialogs& dialogs) const
{
    const int gain = FindGain();
    const auto movesGain = [=](const auto& link) { return link.isEnabled && link.target.index == gain; };
    if (!std::ranges::any_of(Read().links, movesGain))
        return dialogs.ShowInformation(Format(
            Translate("Add \"{0}\" to the parameters first. The banks then hold the gain that each of them needs."),
            plugin.GetParameterName(gain)));

    MOutputGainMatcher matcher(plugin, dialogs);
    const auto measure = [&] { return MeasureBanks(matcher, dialogs); };
    dialogs.ShowErrorsOf(
        [&] { matcher.WithAutoGain(MAGCProcessor::usualWindow, [&] { matcher.WithOtherSettings(measure); }); });
}

bool MBankTools::MeasureBanks(MOutputGainMatcher& matcher, MPresetDialogs& dialogs) const
{
    constexpr int stepsPerBank = 40;
    const int gain = FindGain();
    const int bankCount = Read().bankCount;
    const auto value = Read().value;
    // Without telling the host, which would record it as automation.
    const auto moveTo = [&](double position) {
        Change([&](MMultiParameter& data) { data.value = position; });
        ApplyValue();
    };
    const auto progress
        = dialogs.ShowProgress({ Translate("Computing optimal output gain using AGC"), stepsPerBank * bankCount });
    for (int bank = 0; bank < bankCount; ++bank) {
        moveTo(bank / (bankCount - 1.0));
        plugin.InitProcessing(); // forgets the measurement of the previous bank
        for (int step = 1; step <= stepsPerBank; ++step) {
            progress->SetPosition(bank * stepsPerBank + step);
            progress->Wait(100);
            if (progress->IsCancelled())
                return false;
            matcher.CheckUndisturbed();
        }
        matcher.ApplyMeasuredGain();
        Change([&](MMultiParameter& data) {
            for (MMultiParameterLink& link : data.links)
                if (link.isEnabled && link.target.index == gain)
                    link.banks.at(bank) = static_cast<float>(plugin.GetParameter(gain));
        });
    }
    moveTo(value);
    return true;
}
