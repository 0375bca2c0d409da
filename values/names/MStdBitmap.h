#pragma once

#include "values/MNameTable.h"

// The pictures of message windows, which every style has.
enum class MStdBitmap { Yes, No, Notice, Question, Exclamation };

inline constexpr const char* stdBitmapNames[] = { "yes", "no", "notice", "question", "exclamation" };
template <>
inline constexpr MNameTable nameTable<MStdBitmap>{ .names = stdBitmapNames };
