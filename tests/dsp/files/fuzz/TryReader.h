#pragma once

#include "core/MException.h"
#include "dsp/files/LoadAudioFile.h"
#include "io/MMemoryStream.h"

#include <cstdlib>

// Checks that a reader either refuses the bytes or gives a valid sound.
inline int TryReader(MAudioFileInfo (*reader)(MStream&), const unsigned char* data, std::size_t size)
{
    try {
        MMemoryStream stream(MData::Refer(data, static_cast<int>(size)));
        const MAudioFileInfo sound = reader(stream);
        bool isSound = sound.GetChannelCount() >= 1 && sound.GetChannelCount() <= MAudioFileInfo::maximalChannelCount
            && sound.sampleRate >= 1 && sound.sampleRate < 3e9;
        for (const std::vector<float>& samples : sound.channels)
            isSound = isSound && samples.size() == sound.channels[0].size();
        if (!isSound)
            std::abort();
    } catch (const MException&) {
    }
    return 0;
}
