/*
 * Builds a second plugin around another effect of the same kind, and brings it to the original's
 * state by saving and loading an XML element in memory. Parameter access goes from the original's
 * number to the ID, and from there to the copy's number.
 */
#include "adapter/MPluginCopy.h"

#include "core/MException.h"

static std::unique_ptr<MAudioEffectPlugin> CreateEffectLike(const MAudioEffectPlugin& effect)
{
    std::unique_ptr<MAudioEffectPlugin> another = effect.CreateAnother();
    if (another == nullptr)
        throw MException("The effect cannot be copied.");
    return another;
}

// `lookup` is initialised from `plugin`, so `plugin` has to stay declared before it.
MPluginCopy::MPluginCopy(MAudioEffectPluginToAudioPluginAdapter& original)
    : plugin(original.productName, CreateEffectLike(original.GetEffect()))
    , original(original)
{
    MXMLElement settings;
    original.StoreSettings(MXMLDocument::Save(settings));
    plugin.StoreSettings(MXMLDocument::Load(settings));
}

double MPluginCopy::GetParameter(int index) const
{
    return plugin.GetParameter(lookup.FindParameterByID(original.GetParameterID(index)));
}

void MPluginCopy::SetParameter(int index, double value)
{
    plugin.SetParameter(lookup.FindParameterByID(original.GetParameterID(index)), value);
}
