/*
 * Lets the plugin's automatic gain measure for some seconds, and then moves its result into the
 * effect's gain. WithAutoGain and WithOtherSettings wrap a body and end their change after it,
 * also on an exception, so a measurement runs nested inside them. The steps raise their errors,
 * which travel up to ShowErrorsOf in the public commands.
 */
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
    // `window` holds whichever value isn't in use, so a second call restores the old one. With 5
    // set and 3 given, the first call sets 3 and keeps 5 in `window`; the second swaps them back.
    const auto swap = [&] {
        plugin.ChangeProcessing([&](MProcessingSettings& processing) { std::swap(processing.measuredWindow, window); });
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

void MOutputGainMatcher::WithOtherSettings(const std::function<bool()>& body)
{
    using Tried = MAudioEffectPluginToAudioPluginAdapter::Tried;
    plugin.BeginTrial();
    try {
        plugin.EndTrial(body() ? Tried::Stay : Tried::Go);
    } catch (...) {
        plugin.EndTrial(Tried::Go);
        throw;
    }
}

void MOutputGainMatcher::CheckUndisturbed() const
{
    if (!plugin.IsTrying())
        throw MException(Translate("Other settings have been loaded during the measurement."));
}

void MOutputGainMatcher::ComputeOptimalOutputGain()
{
    dialogs.ShowErrorsOf([&] {
        bool isOn = false;
        // This only copies the flag out; applying or measuring starts after ChangeProcessing has
        // returned.
        plugin.ChangeProcessing([&](MProcessingSettings& processing) { isOn = processing.MatchesGain(); });
        if (isOn)
            ApplyMeasuredGain();
        else
            WithAutoGain(MAGCProcessor::usualWindow, [&] { Measure(); });
    });
}

void MOutputGainMatcher::Measure()
{
    // 40 steps of 100 ms make the four seconds, and a cancel is noticed between steps.
    constexpr int steps = 40;
    const auto progress = dialogs.ShowProgress({ Translate("Computing optimal output gain using AGC"), steps });
    for (int step = 1; step <= steps && !progress->IsCancelled(); ++step) {
        progress->SetPosition(step);
        progress->Wait(100);
    }
    // A cancelled measurement leaves the effect's gain as it was.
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
        // Asks WithOtherSettings to bring back the settings from before, after a cancel too.
        return false;
    };
    // The trial is the inner one, so it ends before the old gain window returns. An exception from
    // one preset, such as for silence, ends the whole run; presets stored by then keep their new
    // gain.
    dialogs.ShowErrorsOf([&] { WithAutoGain(3, [&] { WithOtherSettings(processAll); }); });
}

void MOutputGainMatcher::ProcessPreset(const MPreset& preset, MProgress& progress)
{
    plugin.TryPreset(preset);
    CheckUndisturbed();
    plugin.InitProcessing(); // the measurement begins anew
    progress.Wait(5000);
    if (progress.IsCancelled())
        return;

    // Settings that the host or MIDI has loaded meanwhile aren't the preset's.
    CheckUndisturbed();
    ApplyMeasuredGain();
    // Starts from the stored preset, not from the plugin's current settings, and overwrites just
    // the gain parameters in it.
    MXMLElement contents = preset.GetContents();
    for (const MPluginParameter& parameter : plugin.GetEffect().description.parameters)
        if (parameter.isGain)
            parameter.Save(contents); // only this: automation may have moved everything else
    // Settings may have been loaded while the gain was applied and read; raising here leaves this
    // preset unchanged.
    CheckUndisturbed();
    plugin.presets.library.Replace(preset, contents);
}
