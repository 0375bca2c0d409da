#include "editors/shapes/envelope/MEditedEnvelope.h"

void MEditedEnvelope::Change(const std::function<void(MEnvelope&)>& edit)
{
    const bool hasChanged = curve.Change([&](MEnvelope& edited) {
        const bool hadPoints = !edited.points.empty();
        edit(edited);
        if (hadPoints && edited.points.empty())
            edited.AddEndPoints(defaultFirstY, defaultLastY);
        edited.ClampPoints();
    });
    if (hasChanged)
        onChange.Post({});
}

void MEditedEnvelope::Revert()
{
    if (curve.Revert())
        onChange.Post({});
}

bool MEditedEnvelope::StorePreset(const MXMLDocument& preset)
{
    curve.Follow();
    if (preset.IsLoading()) {
        Change([&](MEnvelope& edited) { edited.Store(preset); });
        return true;
    }
    MEnvelope saved = *curve;
    preset.Store("minx", saved.minX);
    preset.Store("maxx", saved.maxX);
    preset.Store("miny", saved.minY);
    preset.Store("maxy", saved.maxY);
    saved.Store(preset);
    return true;
}
