#pragma once

#include "dsp/MStepSequence.h"

#include <array>
#include <span>

// One period of a signal generator.
inline constexpr int waveLength = 8192;
using MWave = std::array<float, waveLength>;

inline constexpr int stepShapeLength = 1024;
using MStepShape = std::array<float, stepShapeLength>;

// The tables are built at the first call, on any thread. Indices are clamped.

// A basic wave shape, with values from -1 to 1; signalGeneratorShapes has the names.
const MWave& GetSignalShape(int index);
// The shape of one step, with values from 0 to 1.
const MStepShape& GetStepShape(int type);
const char* GetStepShapeName(int type);

// Renders the steps side by side into one period, each as its shape times its level times `scale`. Without steps it
// writes nothing.
void RenderSteps(const MStepSequence& steps, std::span<float> period, double scale = 1);
