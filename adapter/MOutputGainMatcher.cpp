#include "adapter/MOutputGainMatcher.h"

MOutputGainMatcher::MOutputGainMatcher(MAudioEffectPluginToAudioPluginAdapter& plugin, MPresetDialogs& dialogs)
    : plugin(plugin)
    , dialogs(dialogs)
{
}

void MOutputGainMatcher::ApplyMeasuredGain()
{
    const double gain = plugin.GetMeasuredGain();
    if (gain == 0)
        throw MException(Translate("There was no sound to measure. Play something through the plugin meanwhile."));
    plugin.ApplyGainCorrection(gain);
}

void MOutputGainMatcher::ComputeOptimalOutputGain()
{
    dialogs.ShowErrorsOf([&] {
        bool wasOn = false;
        plugin.ChangeProcessing(
            [&](MProcessingSettings& processing) { wasOn = std::exchange(processing.autoGain, true); });
        if (wasOn)
            ApplyMeasuredGain();
        else
            Measure();
    });
}

void MOutputGainMatcher::Measure()
{
    const auto switchOff
        = [&] { plugin.ChangeProcessing([](MProcessingSettings& processing) { processing.autoGain = false; }); };
    try {
        constexpr int steps = 40;
        const auto progress = dialogs.ShowProgress({ Translate("Computing optimal output gain using AGC"), steps });
        for (int step = 1; step <= steps && !progress->IsCancelled(); ++step) {
            progress->SetPosition(step);
            progress->Wait(100);
        }
        if (!progress->IsCancelled())
            ApplyMeasuredGain();
    } catch (...) {
        switchOff();
        throw;
    }
    switchOff();
}

void MOutputGainMatcher::ProcessPresets()
{
    dialogs.ShowErrorsOf([&] {
        plugin.ChangeProcessing([](MProcessingSettings& processing) {
            processing.autoGain = true;
            processing.autoGainWindow = 3;
        });
        const std::vector<MPreset> presets = plugin.presets.library.Read().CollectPresets();
        const int count = static_cast<int>(presets.size());
        const auto progress = dialogs.ShowProgress(
            { .text = Translate("Processing presets"), .last = std::max(count - 1, 0), .showsStatistics = true });
        for (int index = 0; index < count && !progress->IsCancelled(); ++index) {
            // Other instances may have replaced or deleted it since.
            if (const std::optional<MPreset> present = plugin.presets.library.Find(presets[index]))
                ProcessPreset(*present, *progress);
            progress->SetPosition(index);
        }
    });
}

void MOutputGainMatcher::ProcessPreset(const MPreset& preset, MProgress& progress)
{
    const int changeCount = plugin.GetSettingsChangeCount() + 1;
    plugin.presets.LoadPreset(preset);
    plugin.presets.currentIndex = preset.GetPosition();
    plugin.InitProcessing(); // the measurement begins anew
    progress.Wait(5000);

    // What the host or MIDI has loaded meanwhile must not take the preset's place.
    const auto checkUndisturbed = [&] {
        if (plugin.GetSettingsChangeCount() != changeCount)
            throw MException(Translate("Other settings have been loaded during the measurement."));
    };
    checkUndisturbed();
    ApplyMeasuredGain();
    MXMLElement contents;
    plugin.StoreSettings(MXMLDocument::Save(contents));
    checkUndisturbed();
    plugin.presets.library.Replace(preset, contents);
}
