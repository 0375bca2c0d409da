#include "plugin/MAudioEffectPlugin.h"

void MAudioEffectPlugin::Prepare(int channelCount, double sampleRate)
{
    PrepareProcessing(channelCount, sampleRate);
    UpdateAfterParameterChange();
}
