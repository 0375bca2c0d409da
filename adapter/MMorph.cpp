/*
 * Reads each parameter's value in the four corners once, through a copy of the plugin, and
 * afterwards blends these numbers for a position in the square. The constructor begins the morph,
 * Apply edits the real plugin inside Morph, and Restore undoes that through TakeBackMorph.
 */
#include "adapter/MMorph.h"

#include "adapter/MPluginCopy.h"

#include <cmath>

MMorph::MMorph(MCorvaneAudioEffectPlugin& plugin)
    : plugin(plugin)
    , values(plugin.GetParameterCount())
{
    const MSnapshots snapshots = plugin.BeginMorph();
    const int count = static_cast<int>(values.size());
    MPluginCopy copy(plugin);
    // Parameters that no snapshot holds, like the preset triggers, then have their present value in all corners.
    for (int index = 0; index < count; ++index)
        copy.SetParameter(index, plugin.GetParameter(index));

    for (int corner = 0; corner < cornerCount; ++corner) {
        MXMLElement settings = *snapshots.items[corner];
        copy.plugin.StoreSettings(MXMLDocument::Load(settings));
        for (int index = 0; index < count; ++index)
            values[index][corner] = copy.GetParameter(index);
    }
}

MPointD MMorph::GetStart() const
{
    const int current = plugin.GetCurrentSnapshot();
    // Snapshot 2 gives (2 % 2, 2 / 2) = (0, 1), the corner of C; snapshot 5 gives the middle.
    return current < cornerCount ? MPointD{ double(current % 2), double(current / 2) } : MPointD{ 0.5, 0.5 };
}

double MMorph::Blend(int parameter, MPointD position) const
{
    const auto [a, b, c, d] = values[parameter];
    // First along y on the left and right edges, then along x between them. With a = 0, b = 0.4, c
    // = 0.2 and d = 1 at (0.5, 0.5), the edges give 0.1 and 0.7, and the result is 0.4.
    return std::lerp(std::lerp(a, c, position.y), std::lerp(b, d, position.y), position.x);
}

void MMorph::Apply(MPointD position)
{
    constexpr double smallestChange = 1e-5;
    const int count = static_cast<int>(values.size());
    std::vector<double> before(count);
    plugin.Morph([&] {
        for (int index = 0; index < count; ++index)
            before[index] = plugin.GetParameter(index);
        // A multiparameter moves its targets, so the second pass gives them their own blend again.
        for (int pass = 0; pass < 2; ++pass)
            for (int index = 0; index < count; ++index)
                if (const double blend = Blend(index, position);
                    std::abs(blend - plugin.GetParameter(index)) > smallestChange)
                    plugin.SetParameter(index, blend, true);
    });
    hasApplied = true;

    // Compares with the values from before the edit, so targets that only a multiparameter has
    // moved are sent too.
    for (int index = 0; index < count; ++index)
        if (const double value = plugin.GetParameter(index); value != before[index])
            plugin.SendAutomationToHost(index, value);
}

void MMorph::Restore()
{
    // A second call, or one without an Apply before it, does nothing.
    if (!std::exchange(hasApplied, false))
        return;
    plugin.TakeBackMorph();
    plugin.SendChangedValues();
}
