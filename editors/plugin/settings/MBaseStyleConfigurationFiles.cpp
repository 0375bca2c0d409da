#include "editors/plugin/settings/MBaseStyleConfiguration.h"

#include "core/text/Translate.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "gui/window/Rules.h"
#include "io/MStdFileStream.h"

namespace {

void UseDefinitionFile(
    MControl& window, const char* title, MFileDialog::Purpose purpose, const std::function<void(const MString&)>& use)
{
    const MControlRef alive = &window;
    const std::optional<MString> path = MFileDialog::Choose({ .owner = &window,
        .name = "BaseStyleLoadDialog",
        .title = Translate(title),
        .purpose = purpose,
        .types = { { Translate("Style definition files"), "mrf" } } });
    if (!path || !alive)
        return;
    try {
        use(*path);
    } catch (const MException&) {
        MMessageDialogWindow::ShowError(Translate("Error loading specified style definition."), &window);
    }
}

} // namespace

void MBaseStyleConfiguration::AddDefinitionButtons(MLayout& row)
{
    AddCommandButton(row, "loaddef", Translate("Load definition"),
        "<name>Load definition button</name> loads style resource from a file.", [this] { OnLoadDefinition(); });
    AddCommandButton(row, "savedef", Translate("Save definition"),
        "<name>Save definition button</name> saves current style resource into a file.",
        [this] { OnSaveDefinition(); });
}

void MBaseStyleConfiguration::OnLoadDefinition()
{
    UseDefinitionFile(*this, "Load style definition", MFileDialog::Purpose::Open, [&](const MString& path) {
        MStdFileStream file(path, MFileMode::Read);
        style.LoadResources(file);
        ShowNewLook();
        TakeSettingsOfStyle();
    });
}

void MBaseStyleConfiguration::OnSaveDefinition()
{
    UseDefinitionFile(*this, "Save style definition", MFileDialog::Purpose::Save, [&](const MString& path) {
        MStdFileStream file(path, MFileMode::Create);
        style.SaveResources(file);
        file.Close();
    });
}
