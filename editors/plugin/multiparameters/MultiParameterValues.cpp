#include "editors/plugin/multiparameters/MultiParameterValues.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "values/MSwitchValue.h"

namespace {

class MMultiParameterValue final : public MValueSetting {
public:
    MMultiParameterValue(const MAudioPlugin& plugin, MMultiParameterControl& control, MLive<MMultiParameter> live)
        : MValueSetting(
            MMultiParameter::valueSetting, [live] { return live->value; },
            [&control](double value) {
                control.SetValue(value);
                MLiveRound::NoteChange();
            })
        , plugin(plugin)
        , live(live)
    {
        formatText = [this](double value) { return GetTexts().FormatValue(value); };
        parseText = [this](const MString& typed) { return GetTexts().ParseValue(typed); };
    }

    MString GetText() const override { return GetTexts().GetValueText(); }
    bool ResetToDefault() override { return SetValue(live->defaultValue); }

private:
    MMultiParameterTexts GetTexts() const { return { plugin, *live }; }

    const MAudioPlugin& plugin;
    const MLive<MMultiParameter> live;
};

} // namespace

std::unique_ptr<MValueSetting> CreateMultiParameterValue(MAudioEffectPluginToAudioPluginAdapter& plugin, int index)
{
    return std::make_unique<MMultiParameterValue>(
        plugin, plugin.control.GetMultiParameter(index), plugin.control.GetLiveMultiParameter(index));
}

MValueHandle CreateMultiParameterSwitch(MAudioEffectPluginToAudioPluginAdapter& plugin, int index)
{
    const MLive<MMultiParameter> live = plugin.control.GetLiveMultiParameter(index);
    return MakeSwitch([live] { return live->mode == MMultiParameterMode::Switch && live->ramp.IsHeadingOn(); },
        [&control = plugin.control.GetMultiParameter(index)](bool) {
            control.StartSwitch();
            MLiveRound::NoteChange();
        });
}
