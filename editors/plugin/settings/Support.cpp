#include "editors/plugin/settings/Support.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/MDateTime.h"
#include "core/files/MFile.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/settings/MNoteWindow.h"
#include "editors/plugin/settings/MNoteWindowWithAttachement.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/window/MWaitCursor.h"
#include "io/network/MHTTPStream.h"
#include "plugin/MModule.h"
#include "plugin/MUserPreferences.h"

namespace {

MString GetSupportAddress(const MString& path)
{
    return "http://" + MUserPreferences::GetSupportServer() + path;
}

using Wait = std::function<void()>; // see MHTTPStream

// Runs a request. After half a second a window opens in which the user can cancel it; false then.
bool RunRequest(MControl& parent, const std::function<void(const Wait& whileWaiting)>& request)
{
    constexpr int callsWithoutWindow = 5;
    std::optional<MWaitCursor> cursor(std::in_place);
    MPresetDialogWindows dialogs(parent);
    std::unique_ptr<MProgress> progress;
    try {
        request([&, calls = 0]() mutable {
            if (++calls < callsWithoutWindow)
                return;
            if (!progress) {
                cursor.reset();
                progress = dialogs.ShowProgress({ Translate("Waiting for the Corvane server"), 1 });
            }
            progress->Refresh();
        });
    } catch (const MException&) {
        if (progress && progress->IsCancelled())
            return false;
        throw;
    }
    return true;
}

// Asks the server for the newest version; gives our own when the server doesn't know the product.
MString AskNewestVersion(const MString& product, const Wait& whileWaiting)
{
    constexpr int maximalLength = 40; // longer texts are no versions, and don't fit into the question
    MHTTPStream reply(whileWaiting);
    reply.Get(MHTTPUrl(GetSupportAddress("/updatecheck.php")), { { "cmd", "check" }, { "product", product } });
    if (!reply.Request())
        throw MException("The server has refused the request.", MException::NetworkFailure);
    return reply.ReadRequiredLine().EqualsNoCase("OK") ? reply.ReadRequiredLine().Mid(0, maximalLength)
                                                       : MString(MModule::version);
}

void RunNoteForm(MControl& form, MControl& parent, const std::function<MNote()>& compose, const char* success)
{
    while (RunDialog(form, &parent) == MModalValue::OK) {
        try {
            const MNote note = compose();
            if (!RunRequest(parent, [&](const Wait& whileWaiting) {
                    note.Send(GetSupportAddress("/submitnoteprog.php"), whileWaiting);
                }))
                continue;
        } catch (const MException& error) {
            MMessageDialogWindow::ShowError(error.GetMessage(), &parent);
            continue;
        }
        return MMessageDialogWindow::ShowInformation(Translate(success), &parent);
    }
}

} // namespace

void Support::CheckForUpdates(MControl& parent, const MString& product)
{
    MString newest;
    try {
        if (!RunRequest(parent, [&](const Wait& whileWaiting) { newest = AskNewestVersion(product, whileWaiting); }))
            return;
    } catch (const MException&) {
        return MMessageDialogWindow::ShowError(
            Translate("Couldn't connect to Corvane server. Please check your internet connection."), &parent);
    }
    if (newest.EqualsNoCase(MModule::version))
        return MMessageDialogWindow::ShowInformation(Translate("No new updates have been found."), &parent);

    const char* question = "There is a newer version {0} available. Would you like to proceed to the download page?";
    if (MMessageDialogWindow::AskQuestion(
            Format(Translate(question), newest), &parent, MMessageDialogWindow::Default::Yes))
        MFile::ExecuteWWW(GetSupportAddress("/updatecheck.php?cmd=redirect&product=" + product));
}

void Support::OpenPage(const MString& path)
{
    if (const MString site = MUserPreferences::GetWebSite(); !site.IsEmpty())
        MFile::ExecuteWWW(site + path);
}

void Support::MailSupport(MControl& parent, const MString& product)
{
    try {
        MFile::ExecuteMail(MUserPreferences::GetSupportMail(), product);
    } catch (const MException&) {
        MMessageDialogWindow::ShowInformation(
            Translate("Could not open your mail client. There is probably none configured in your system."), &parent);
    }
}

void Support::SendNote(MControl& parent, const MString& product)
{
    MNoteWindow form(parent, "note", {},
        Translate(
            "You can use this form to contact Corvane directly. You can present your notes, opinions, ideas, bugs "
            "or just anything you want our people to know. This way we would like to improve our software as much "
            "as possible!"));
    const MString subject = (product + " (prog)").ToUpper();
    RunNoteForm(
        form, parent, [&] { return MNote(subject, form.GetEmail(), form.GetText()); },
        "Your note has successfully been posted.");
}

void Support::SubmitPreset(MControl& parent, MAudioEffectPluginToAudioPluginAdapter& plugin)
{
    MNoteWindowWithAttachement form(parent, "SendPreset");
    const auto compose = [&] {
        const MNote::Author author = form.GetAuthor();
        MXMLElement document("TESTINGPRESET");
        MXMLElement& preset = document.AddSubItem("preset");
        plugin.StoreSettings(MXMLDocument::Save(preset));
        preset.SetAttribute("name", "TEST " + author.name);
        form.StoreAuthor(document.AddSubItem("AUTHOR"));
        return MNote::SubmitPreset((plugin.productName + " (preset)").ToUpper(), author,
            plugin.productName + "presets" + MDateTime::NowLocal().ToString() + ".xml", document);
    };
    RunNoteForm(form, parent, compose, "Your preset has successfully been submitted.");
}
