#include "plugin/MAudioEffectPlugin.h"

std::int64_t MAudioEffectPlugin::Dispatch(MPluginOperation operation, const MCallbackHolder4& arguments)
{
    using Operation = MPluginOperation;
    switch (operation) {
    case Operation::PrepareProcessing:
        Prepare(arguments[0].AsInt(), *arguments[1].As<const double*>());
        return 0;
    case Operation::Process:
        Process(arguments[1].As<const float* const*>(), arguments[2].As<float* const*>(), arguments[3].AsInt());
        return 0;
    case Operation::Unused102:
        return 0;
    case Operation::GetLatency:
        return GetLatency();
    case Operation::FeedAnalyzerSilence:
        FeedAnalyzerSilence(arguments[0].AsInt());
        return 0;
    case Operation::GetAnalyzerLatency:
        return GetAnalyzerLatency();
    case Operation::ProcessUpdate:
        ProcessUpdate();
        return 0;
    case Operation::InitProcessingGUI:
        InitProcessingGUI();
        return 0;
    default:
        return MPlugin::Dispatch(operation, arguments);
    }
}

void MAudioEffectPlugin::Prepare(int channelCount, double sampleRate)
{
    PrepareProcessing(channelCount, sampleRate);
    UpdateAfterParameterChange();
}
