#pragma once

#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "gui/window/MWindowSetup.h"

// A window in which a live curve is edited. Every change takes effect at once; "Cancel" takes them all back.
class MEnvelopeEditor : public MEnvelopeEditorControl {
public:
    MEnvelopeEditor(MString name, const MWindowSetup& setup, const MLive<MEnvelope>& envelope);
};
