/*
 * Moves plugin-wide settings to or from a document, in the direction that the document has. The
 * channel mode goes straight into the processing settings, the others through the given change. It
 * has a method of its own, since old documents spell it differently.
 */
#include "adapter/MPluginState.h"

MPluginState::MPluginState(MAudioPlugin& plugin, MMIDISetup& midiSetup)
    : plugin(plugin)
    , midiSetup(midiSetup)
{
}

void MPluginState::StoreSetup(const MXMLDocument& document, MSettingsChange& change, MProcessingSettings& processing)
{
    document.Store("Version", change.Replace(version), 0x050300);
    StoreChannelMode(document, processing);
    change.Replace(midiSetup).Store(document);
    document.StoreUnlessDefault("Bypass", change.Replace(plugin.bypass), false);
    // Documents without the attribute date from a time when all instances had a block size of 256.
    document.StoreUnlessDefault("MaxLFOBlockSize", change.Replace(modulationBlockSize), 256);
}

void MPluginState::StoreChannelMode(const MXMLDocument& document, MProcessingSettings& processing) const
{
    MXMLElement& element = document.GetElement();
    MChannelMode& mode = processing.channelMode;
    auto& channels = processing.surroundChannels;

    if (document.IsSaving()) {
        element.SetAttribute("ChannelMode", GetChannelModeInfo(mode).name);
        if (mode == MChannelMode::Surround) {
            MString enabled;
            // One digit for each channel, in order: a string that starts with "1101" has the third
            // channel off.
            for (const bool channel : channels)
                enabled += channel ? "1" : "0";
            element.SetAttribute("SurroundChannelsEnable", enabled);
        }
        return;
    }

    // Without the attribute, the mode stays as it was handed in.
    if (const MString* found = element.FindAttribute("ChannelMode"))
        mode = ParseChannelMode(*found);
    if (mode == MChannelMode::Surround) {
        const MString enabled = element.GetAttribute("SurroundChannelsEnable");
        // A shorter string leaves the flags of the remaining channels as they were; digits beyond
        // busStride are ignored.
        for (int i = 0; i < std::min(enabled.Length(), busStride); ++i)
            channels[i] = enabled[i] != u'0';
    }
    // Old documents know two modes only.
    if (const MString* found = element.FindAttribute("EnableSurroundProcessing"))
        mode = found->ToInteger() ? MChannelMode::Surround : MChannelMode::LeftRight;
    // Comes last, so that it holds for the old attribute too: surround loaded into a plugin with
    // two channels becomes left/right.
    if (mode == MChannelMode::Surround && plugin.channelsPerBus <= 2)
        mode = MChannelMode::LeftRight;
}
