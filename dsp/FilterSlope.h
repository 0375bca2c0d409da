#pragma once

#include "values/descriptions/MEnumNames.h"

// The slopes of MIIRCascadeDouble (0 to 10) as the user chooses them.
namespace MAudioFilters {
enum class LowPassType : int {};
enum class HighPassType : int {};
} // namespace MAudioFilters

template <>
const MEnumNames& GetEnumNames<MAudioFilters::LowPassType>();
template <>
const MEnumNames& GetEnumNames<MAudioFilters::HighPassType>();
