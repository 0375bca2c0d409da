#include "editors/plugin/MWindowsUser.h"

#include "core/MGuard.h"
#include "core/files/MFilePath.h"
#include "core/text/Translate.h"
#include "editors/descriptions/InstallControlCreators.h"
#include "editors/plugin/CreateDocumentationHook.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/dialogs/InstallDialogs.h"
#include "gui/style/MTexturedStyle.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/MWindows.h"
#include "gui/window/NativeWindows.h"
#include "io/xml/MXMLParser.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"

namespace {

// These belong to the thread that has the windows.
int users = 0;
MWindows* ownWindows = nullptr;
bool tabletMode = false;

// Empty when the user's application data can't be reached, which is no reason to have no editor.
MString FindDataFolder()
{
    return MGuard("MModule::GetDataFilePath", MString(), MModule::GetDataFilePath);
}

std::unique_ptr<MStyle> LoadStyle()
{
    MXMLElement settings;
    const bool isRead
        = MGuard("LoadStyle", false, [&] { return MXMLParser::ParseFile(settings, MWindowsUser::GetStyleFilePath()); });
    auto style = std::make_unique<MTexturedStyle>();
    style->LoadSettings(isRead ? settings : MTexturedStyle::GetDefaultSettings());
    style->LoadDefinition();
    return style;
}

std::unique_ptr<MWindows> InitializeMWindows()
{
    try {
        std::unique_ptr<MWindowSystem> system = NativeWindows::CreateWindowSystem();
        auto windows = std::make_unique<MWindows>(std::move(system), LoadStyle(), FindDataFolder());
        MWindowsUser::InstallServices(*windows);
        return windows;
    } catch (...) {
        NativeWindows::ShowWarning(Translate("Could not load required resources. The software hasn't been installed "
                                             "correctly. Please install it again."));
        throw;
    }
}

void Leave()
{
    if (--users == 0)
        delete std::exchange(ownWindows, nullptr);
}

} // namespace

MWindowsUser::MWindowsUser()
{
    const MGUITurn turn(MGUITurn::Claim::IfFree);
    if (!turn)
        throw MException("Another thread has the windows.");
    ++users;
    try {
        tabletMode = MUserPreferences::GetTabletMode().value_or(tabletMode);
        if (MWindows::Find() == nullptr)
            ownWindows = InitializeMWindows().release();
        if (!MWindows::Get().services.isTabletMode) // a loader whose windows these are has its own
            MWindows::Get().services.isTabletMode = IsTabletMode;
    } catch (...) {
        Leave();
        throw;
    }
}

MWindowsUser::~MWindowsUser()
{
    Leave();
}

void MWindowsUser::InstallServices(MWindows& windows)
{
    const MDocumentationHook documentation = CreateDocumentationHook();
    const auto showGenerator
        = [documentation](MControl& control) { ShowDocumentationGenerator(control, documentation); };
    MCaptionPanel::Install(windows, { .showDocumentationGenerator = showGenerator, .productName = MModule::name });
    InstallDialogs(windows, documentation);
    InstallControlCreators(windows);
}

MString MWindowsUser::GetStyleFilePath()
{
    return JoinPath(MModule::GetDataFilePath(), "Style.cfg");
}

bool MWindowsUser::IsTabletMode()
{
    return tabletMode;
}

void MWindowsUser::SetTabletMode(bool on)
{
    tabletMode = on;
    MUserPreferences::SetTabletMode(on);
}
