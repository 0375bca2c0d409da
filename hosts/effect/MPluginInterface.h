#pragma once

#include "plugin/MCallbackHolder.h"

// Effects and their hosts may live in different libraries. They call each other through one function each way, with a
// number for the operation; the numbers are fixed. An operation without a result returns 0, and -1 means that there is
// no such operation or that it has failed.

// The operations that a host asks of an effect. The comments give their arguments, and after "->" their result.
enum class MPluginOperation : std::int64_t {
    Connect = 0, // host context, MPluginHostFunction -> the effect
    Destroy = 1,
    GetDescription = 2, // -> MPluginDescription
    OnHostConnected = 3,
    ChangeParameter = 4, // index: the host has changed this record, or, with -1, any
    CreateEditor = 5, // the parent control
    ForgetEditor = 6,
    GetObject = 7, // -> the effect
    Save = 11, // MXMLElement
    Load = 12, // MXMLElement
    Unused13 = 13, // answers 0, as hosts expect
    Randomize = 15, // address of the amount, 0 to 1

    PrepareProcessing = 100, // channels, address of the sample rate
    Process = 101, // unused, inputs, outputs, samples
    Unused102 = 102, // answers 0, as hosts expect
    GetLatency = 103, // -> samples
    FeedAnalyzerSilence = 104, // samples
    GetAnalyzerLatency = 105, // -> samples for which the effect sounds on
    ProcessUpdate = 106, // now and then on the GUI thread
    InitProcessingGUI = 107,
};

// The requests of effects to their host.
enum class MPluginRequest : std::int64_t {
    Rebuilt = 1, // under the effect's lock, perhaps on the audio thread
    RefreshParameters = 2,
    ParameterChanged = 3, // index
    DestroyTemporaryParameters = 4,
    RebuildTemporaryParameters = 5,
    RefreshTemporaryParameters = 6,
    Unused7 = 7, // hosts answer it like the others
};

using MPluginHostFunction = std::int64_t (*)(void* context, std::int64_t request, MCallbackHolder4* arguments);
using MPluginInterfaceFunction = std::int64_t (*)(void* effect, std::int64_t operation, MCallbackHolder4* arguments);
