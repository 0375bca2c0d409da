/*
 * Carries out title bar gestures as real clicks on the desktop, each built on a simpler one:
 * ChooseSetting opens a menu through ChooseFromTitleMenu, which presses its button through
 * ClickTitleButton. WriteActivePresets stands apart and prepares a file through a session's preset
 * library.
 */
#include "tools/session/ShellGestures.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/lists/MMenu.h"

void ClickTitleButton(MMemoryDesktop& desktop, const MString& name)
{
    for (const MCaptionButton* button : desktop.Find("container").GetWindow().GetOwnedObjects<MCaptionButton>())
        if (button->GetName() == name)
            return desktop.Click(*button->GetShownButton());
    throw MException("The title bar has no button " + name);
}

void ChooseFromTitleMenu(MMemoryDesktop& desktop, const MString& button, int row)
{
    ClickTitleButton(desktop, button);
    // The menu just opened is expected as the last window in the list; if another kind of window
    // is there, the cast throws std::bad_cast.
    auto& menu = dynamic_cast<MMenu&>(*desktop.GetWindows().GetWindows().back());
    const MRect cell = menu.GetItemRectangle(row);
    desktop.Click({ menu, { cell.left + cell.width / 2, cell.top + cell.height / 2 } });
}

void ChooseSetting(MMemoryDesktop& desktop, SettingsRow row)
{
    ChooseFromTitleMenu(desktop, "settings", static_cast<int>(row));
}

void WriteActivePresets(MEditorSession& session, const std::vector<MString>& names)
{
    session.plugin.control.Change([](MControlSettings& control) {
        for (int index = 0; const char* name : { "Amount", "Frequency", "Air" })
            control.multiParameters[index++].name = name;
    });
    // The gain counts up from 0, so three names get 0, 1 and 2 dB. The session is left with the
    // last gain.
    for (int gain = 0; const MString& name : names) {
        session.effect.GetParameterValue(EffectParameters::OutputGain)->SetValue(gain++);
        session.plugin.presets.AddPreset(session.plugin.presets.library.Read(), name);
    }
    // A preset library has the same form as the file of active presets, so renaming it is enough.
    const MString folder = MFile::GetSystemPath(MFile::UserData);
    // Comes after the loop, when the library holds every preset. No library remains under the old
    // name.
    MFile::Rename(JoinPath(folder, "Valtrixpresets.xml"), JoinPath(folder, "Valtrixpresets.active"));
}
