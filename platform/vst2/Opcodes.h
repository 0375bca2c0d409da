/*
 * Numbers the requests that a VST 2.4 host and a plugin send each other, with one enum for each
 * direction. The numbers are part of the binary interface and must not change. Both ranges
 * overlap, so a number means something only together with its direction: 23 is effGetChunk towards
 * the plugin, but audioMasterGetCurrentProcessLevel towards the host.
 */
#pragma once

#include <cstdint>

namespace Vst2 {

// Host to plugin. Numbers that are missing here are answered with 0.
enum EffectOpcode : std::int32_t {
    effClose = 1,
    effGetProgramName = 5,
    effGetParamLabel = 6,
    effGetParamDisplay = 7,
    effGetParamName = 8,
    effSetSampleRate = 10,
    effSetBlockSize = 11,
    effMainsChanged = 12,
    // AudioEffectX answers this one even without an editor; the other effEdit requests then get 0.
    effEditGetRect = 13,
    effEditOpen = 14,
    effEditClose = 15,
    effEditIdle = 19,
    effIdentify = 22,
    effGetChunk = 23,
    effSetChunk = 24,
    effProcessEvents = 25,
    effCanBeAutomated = 26,
    effGetNumProgramCategories = 28,
    effConnectInput = 31,
    effConnectOutput = 32,
    effGetInputProperties = 33,
    effGetOutputProperties = 34,
    effGetPlugCategory = 35,
    effSetSpeakerArrangement = 42,
    effSetBlockSizeAndSampleRate = 43,
    effSetBypass = 44,
    effGetEffectName = 45,
    effGetVendorString = 47,
    effGetProductString = 48,
    effCanDo = 51,
    effKeysRequired = 57,
    effGetVstVersion = 58,
    effEditKeyDown = 59,
    effEditKeyUp = 60,
    effGetCurrentMidiProgram = 63,
    effGetSpeakerArrangement = 69,
    effSetTotalSampleToProcess = 73,
};

// Plugin to host.
enum HostOpcode : std::int32_t {
    // Here 0 is a real request, so it can't stand for "none".
    audioMasterAutomate = 0,
    audioMasterVersion = 1,
    audioMasterWantMidi = 6,
    audioMasterGetTime = 7,
    audioMasterProcessEvents = 8,
    audioMasterIOChanged = 13,
    audioMasterSizeWindow = 15,
    audioMasterGetCurrentProcessLevel = 23,
    audioMasterBeginEdit = 43,
    audioMasterEndEdit = 44,
};

} // namespace Vst2
