#include "editors/shapes/generator/MADSREditor.h"

#include "editors/shapes/WithNotification.h"
#include "gui/values/MForm.h"

MADSREditor::MADSREditor(MControl* parent, MString name, const MLive<MADSR>& envelope)
    : MPanel(parent, std::move(name), Translate("ADSR"))
{
    MForm form(*this, WithNotification(envelope, *this));
    form.knobsInRow = 5; // the times, and below them the rest
    for (const MSettingOf<MADSR>& setting : MADSR::settings)
        form.Add(setting);
}
