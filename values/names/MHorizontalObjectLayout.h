#pragma once

#include "values/MEnumNames.h"

// Where an object stands in a line of styled text.
enum class MHorizontalObjectLayout { Left, Center, Right };

template <>
inline const MEnumNames& GetEnumNames<MHorizontalObjectLayout>()
{
    static constexpr const char* items[] = { "Left", "Center", "Right" };
    static constexpr MEnumNames names(items);
    return names;
}
