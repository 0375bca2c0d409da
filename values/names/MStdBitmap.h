#pragma once

#include "values/MEnumNames.h"

// The pictures of message windows, which every style has.
enum class MStdBitmap { Yes, No, Notice, Question, Exclamation };

template <>
inline const MEnumNames& GetEnumNames<MStdBitmap>()
{
    static constexpr const char* items[] = { "yes", "no", "notice", "question", "exclamation" };
    static constexpr MEnumNames names(items);
    return names;
}
