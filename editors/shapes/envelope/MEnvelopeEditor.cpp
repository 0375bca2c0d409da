#include "editors/shapes/envelope/MEnvelopeEditor.h"

#include "editors/shapes/envelope/AddRevertButtons.h"
#include "gui/window/MTopLevel.h"

MEnvelopeEditor::MEnvelopeEditor(MString name, const MWindowSetup& setup, const MLive<MEnvelope>& envelope)
    : MEnvelopeEditorControl(nullptr, std::move(name), envelope)
{
    options.saveSubcontrolState = false;
    SetControlType(MControlType::Window);
    SetCaptionType(MCaptionType::Normal);
    GetTopLevel().Create(setup);
    AddRevertButtons(*this, [this] { graph.edited->Revert(); });
}
