#pragma once

#include "core/MList.h"
#include "values/parameters/ParameterBase.h"

#include <span>

// Makes an effect's table of parameters known to hosts: one adapter for each record that can be automated, in the order
// of the table. A group gives its name to the records that follow it, and is a parameter itself if it has a switch. An
// action that claims to be automatable raises. firstIndex is the effect's index of the table's first record.
MOwnedList<ParameterBase> CreateParameters(
    std::span<MPluginParameter> table, MParameterOwner& effect, int firstIndex = 0);
