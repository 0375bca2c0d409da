#pragma once

// The statistic that an analyzer curve shows. The numbers are stored.
enum class MProcessorKind {
    Average, // over the last moments
    AverageInfinite, // since the last reset
    Maximum, // sinks by 8.7 dB a second
    MaximumInfinite,
};

inline constexpr int processorKindCount = 4;
