#pragma once

#include "adapter/special/MSpecialRecord.h"
#include "dsp/MEnvelopeComputer.h"

// A drawn curve of an effect, whether it is edited in a panel of its own or over the axes of another graph. Hosts know
// place, curvature and smoothness of its first five points. It isn't randomised.
class MSpecialEnvelope final : public MSpecialRecord<MEnvelope, MEnvelopeComputer> {
public:
    MSpecialEnvelope(MPlugin& effect, MSpecialNames names, MEnvelope first);
};
