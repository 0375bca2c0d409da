#pragma once

#include "values/MEnumNames.h"

// How high an object stands in a line of styled text.
enum class MVerticalObjectLayout { Top, Center, Bottom };

template <>
inline const MEnumNames& GetEnumNames<MVerticalObjectLayout>()
{
    static constexpr const char* items[] = { "Top", "Center", "Bottom" };
    static constexpr MEnumNames names(items);
    return names;
}
