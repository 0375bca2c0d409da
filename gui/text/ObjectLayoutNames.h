#pragma once

#include "values/descriptions/MEnumNames.h"

// Where an object stands in a line of styled text.
enum class MHorizontalObjectLayout { Left, Center, Right };

// How high an object stands in a line of styled text.
enum class MVerticalObjectLayout { Top, Center, Bottom };

template <>
const MEnumNames& GetEnumNames<MHorizontalObjectLayout>();
template <>
const MEnumNames& GetEnumNames<MVerticalObjectLayout>();
