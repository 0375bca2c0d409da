#pragma once

#include "editors/shapes/envelope/MEnvelopeGraph.h"
#include "gui/controls/MPanel.h"

// A panel in which a live curve is edited, over axes in percents, with the preset bar in its caption. It posts onNotify
// when the user has changed the curve. Further controls go into layouts of the panel; the graph takes what they leave.
//
//     auto& shape = AddClient<MEnvelopeEditorControl>("Shape", link.Part(...));
//     shape.SetCaption(Translate("Shape"));
//     EnableIf(shape, [=] { return IsLinkSelected(); });
class MEnvelopeEditorControl : public MPanel {
public:
    MEnvelopeEditorControl(MControl* parent, MString name, const MLive<MEnvelope>& envelope);

    MGraphEditor& graphEditor;
    MEnvelopeGraph& graph;
};
