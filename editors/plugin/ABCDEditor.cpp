#include "editors/plugin/ABCDEditor.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/MMorphPad.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "plugin/MModule.h"

ABCDEditor::ABCDEditor(MControl& owner, MMorph& morph)
    : MWindow("ABCDEditor", { .owner = &owner, .title = Translate("ABCD morphing"), .inTaskBar = true })
{
    SetHelpText(MModule::LoadDocumentation("FAHMorphing"));
    AddOkCancelButtons(*this);
    AddClient<MMorphPad>("pad", morph.GetStart(), [&morph](std::optional<MPointD> position) {
        if (position)
            morph.Apply(*position);
        else
            morph.Restore();
    });
}

void OnPresetMorph(MControl& editor, MCorvaneAudioEffectPlugin& plugin)
{
    MMorph morph(plugin);
    ABCDEditor window(editor, morph);
    if (RunDialog(window, &editor) != MModalValue::OK)
        return morph.Restore();

    plugin.KeepMorph();
    const int current = plugin.GetCurrentSnapshot();
    if (current >= MMorph::cornerCount || !plugin.HoldsMorph(current))
        return;
    const MString question = Translate(
        "Snapshot {0} is currently selected, which means that the changes you have made using ABCD morphing "
        "will replace it. ABCD morphing uses snapshots A, B, C and D, so next time you use it you would be "
        "morphing different snapshots, because you are going to change one of them. Snapshot E can take the "
        "changes in place of what it holds now.<p><p><b>Would you like to select snapshot E, so that the ABCD "
        "settings will be preserved?");
    if (MMessageDialogWindow::AskQuestion(MContentData::FromStml(Format(question, MSnapshots::GetName(current))),
            &editor, MMessageDialogWindow::Default::Yes))
        plugin.MoveMorph(current, MMorph::cornerCount);
}
