/*
 * Connects small sets of host channel pointers to MHostBuffers and checks what an effect would
 * then get from GetInputs and GetOutputs. Each test calls Prepare with a layout and a block length
 * first, then Connect with the pointers of one block, and only then reads or writes samples. The
 * cases cover host channels that are absent, buffers that input and output share crosswise, and
 * samples that are not finite.
 */
#include "plugin/MHostBuffers.h"

#include <gmock/gmock.h>

#include <limits>
#include <set>

using testing::Each;

// Every host buffer holds one sample with a value of its own; a dot is a buffer that the host doesn't have.
TEST(HostBuffers, EveryChannelGetsABuffer)
{
    struct Case {
        const char* why;
        const char* inputs;
        // Zero or less stands for as many as `channels`: the case with -1 and 2 channels passes 2
        // to Prepare.
        int connected;
        int channels;
        std::vector<float> heard;
    };
    for (const Case& test : {
             Case{ "as they are", "12", 2, 2, { 1, 2 } },
             Case{ "only a left input", "1.", 2, 2, { 1, 1 } },
             Case{ "a mono track feeds both sides", "12", 1, 2, { 1, 1 } },
             Case{ "no input at all", "..", -1, 2, { 0, 0 } },
             Case{ "stereo on a surround plugin", "12......", 2, 8, { 1, 2, 0, 0, 0, 0, 0, 0 } },
         }) {
        float samples[busStride] = {};
        const float* inputs[maximalChannels] = {};
        for (int i = 0; i < test.channels; ++i)
            if (test.inputs[i] != '.') {
                // In "12" the second channel points to '2' - '0' = 2, while a dot leaves its
                // pointer null.
                samples[i] = static_cast<float>(test.inputs[i] - '0');
                inputs[i] = &samples[i];
            }
        float out = 0;
        // Only the first output comes from the host; the others stay null, and the buffers have to
        // supply memory for them.
        float* outputs[maximalChannels] = { &out };

        MHostBuffers buffers;
        const int connected = test.connected > 0 ? test.connected : test.channels;
        buffers.Prepare({ 1, 1, test.channels, connected, connected, test.channels, test.channels, test.channels }, 1);
        buffers.Connect(inputs, outputs, 1, true);
        std::vector<float> heard;
        // A set drops duplicates: if two of 8 channels shared an output, its size would be 7.
        std::set<const float*> different(buffers.GetOutputs(), buffers.GetOutputs() + test.channels);
        for (int i = 0; i < test.channels; ++i)
            heard.push_back(*buffers.GetInputs()[i]);
        EXPECT_EQ(heard, test.heard) << test.why;
        EXPECT_EQ(static_cast<int>(different.size()), test.channels) << test.why << ": outputs share a buffer";
        EXPECT_EQ(different.count(nullptr), 0u) << test.why;
        EXPECT_EQ(buffers.GetOutputs()[0], &out) << test.why << ": the host's own buffer is written to";
    }
}

TEST(HostBuffers, SwappedBuffersInPlace)
{
    float left = 1, right = 2;
    const float* inputs[maximalChannels] = { &left, &right };
    // Output 0 is the memory of input 1 and the other way round. If the inputs were handed on
    // without a copy, writing 1 to `right` would destroy the 2 that the second channel has yet to
    // read, and both would end as 1.
    float* outputs[maximalChannels] = { &right, &left };
    MHostBuffers buffers;
    buffers.Prepare({ 1, 1 }, 1);
    buffers.Connect(inputs, outputs, 1, true);
    for (int i = 0; i < 2; ++i)
        *buffers.GetOutputs()[i] = *buffers.GetInputs()[i];
    EXPECT_EQ(right, 1);
    EXPECT_EQ(left, 2);
}

// A filter would spread it over the whole sound, or never forget it.
TEST(HostBuffers, WhatIsNoNumberIsSilent)
{
    float in[] = { 1, std::numeric_limits<float>::quiet_NaN(), -std::numeric_limits<float>::infinity(), 2 };
    float out[4];
    const float* inputs[maximalChannels] = { in };
    float* outputs[maximalChannels] = { out };
    MHostBuffers buffers;
    buffers.Prepare({ 1, 1 }, 4);
    buffers.Connect(inputs, outputs, 4, true);
    // A NaN left in place would fail this comparison, as it equals nothing, not even itself.
    EXPECT_EQ(
        std::vector<float>(buffers.GetInputs()[0], buffers.GetInputs()[0] + 4), std::vector<float>({ 1, 0, 0, 2 }));
}
