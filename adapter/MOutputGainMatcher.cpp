#include "adapter/MOutputGainMatcher.h"

#include "core/text/MFormat.h"
#include "presets/MPresetCommands.h"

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

void MOutputGainMatcher::WithAutoGain(double window, const std::function<void()>& body)
{
    bool isOn = true;
    const auto swap = [&] {
        plugin.ChangeProcessing([&](MProcessingSettings& processing) {
            isOn = std::exchange(processing.autoGain, isOn);
            window = std::exchange(processing.autoGainWindow, window);
        });
    };
    swap();
    try {
        body();
    } catch (...) {
        swap();
        throw;
    }
    swap();
}

void MOutputGainMatcher::CheckUndisturbed(int changeCount) const
{
    if (plugin.GetSettingsChangeCount() != changeCount)
        throw MException(Translate("Other settings have been loaded during the measurement."));
}

void MOutputGainMatcher::ComputeOptimalOutputGain()
{
    dialogs.ShowErrorsOf([&] {
        bool isOn = false;
        plugin.ChangeProcessing([&](MProcessingSettings& processing) { isOn = processing.autoGain; });
        if (isOn)
            ApplyMeasuredGain();
        else
            WithAutoGain(MAGCProcessor::usualWindow, [&] { Measure(); });
    });
}

void MOutputGainMatcher::Measure()
{
    constexpr int steps = 40;
    const auto progress = dialogs.ShowProgress({ Translate("Computing optimal output gain using AGC"), steps });
    for (int step = 1; step <= steps && !progress->IsCancelled(); ++step) {
        progress->SetPosition(step);
        progress->Wait(100);
    }
    if (!progress->IsCancelled())
        ApplyMeasuredGain();
}

void MOutputGainMatcher::ProcessPresets()
{
    const std::optional<MPresetFolder> library = MPresetCommands(plugin.presets, dialogs).ReadLibrary();
    const std::vector<MPreset> presets = library ? library->CollectPresets() : std::vector<MPreset>();
    const int count = static_cast<int>(presets.size());
    const char* question = "This function will load each of your presets ({0}), measure it for 5 seconds and store it "
                           "with a new output gain. Are you sure you want to continue?";
    if (count == 0 || !dialogs.AskQuestion(Format(Translate(question), count)))
        return;

    const auto processAll = [&] {
        const auto progress
            = dialogs.ShowProgress({ .text = Translate("Processing presets"), .last = count, .showsStatistics = true });
        for (int index = 0; index < count && !progress->IsCancelled(); ++index) {
            // Other instances may have replaced or deleted it since.
            if (const std::optional<MPreset> present = plugin.presets.library.Find(presets[index]))
                ProcessPreset(*present, *progress);
            progress->SetPosition(index + 1);
        }
    };
    dialogs.ShowErrorsOf([&] { WithAutoGain(3, processAll); });
}

void MOutputGainMatcher::ProcessPreset(const MPreset& preset, MProgress& progress)
{
    const int changeCount = plugin.GetSettingsChangeCount() + 1;
    plugin.presets.LoadPreset(preset);
    plugin.presets.currentIndex = preset.GetPosition();
    plugin.InitProcessing(); // the measurement begins anew
    progress.Wait(5000);

    // Settings that the host or MIDI has loaded meanwhile must not take the preset's place.
    CheckUndisturbed(changeCount);
    ApplyMeasuredGain();
    MXMLElement contents;
    plugin.StoreSettings(MXMLDocument::Save(contents));
    CheckUndisturbed(changeCount);
    plugin.presets.library.Replace(preset, contents);
}
