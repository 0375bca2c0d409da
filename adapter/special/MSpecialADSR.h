#pragma once

#include "adapter/special/MSpecialRecord.h"
#include "dsp/generator/MADSRComputer.h"

// An ADSR envelope of an effect. Hosts know its ten settings, and a spare parameter that does nothing.
class MSpecialADSR final : public MSpecialRecord<MADSR, MADSRComputer> {
public:
    MSpecialADSR(MPlugin& effect, MSpecialNames names, MADSR first = {});
};
