#pragma once

#include "values/MNameTable.h"

// What automatic editors show parameters as.
enum class MEditorMode { Sliders, Knobs, Buttons };

inline constexpr const char* editorModeNames[] = { "Sliders", "Knobs", "Buttons" };
template <>
inline constexpr MNameTable nameTable<MEditorMode>{ .names = editorModeNames };
