#include "gui/dialogs/ShowControlHelp.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "gui/controls/AddDialogButtons.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MViewerWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/dialogs/files/MFileDialog.h"
#include "io/xml/MXMLElement.h"

namespace {

// The look of the tags of help texts on the screen.
constexpr const char* helpTagSets = "<tagset name=\"name\"><b><cred></tagset>"
                                    "<tagset name=\"shortcut\"><p><cgreen></tagset>"
                                    "<tagset name=\"shortcutnop\"><cgreen></tagset>"
                                    "<tagset name=\"control\"><cgreen></tagset>"
                                    "<tagset name=\"value\"><cgreen></tagset>"
                                    "<tagset name=\"reference\"><cred><i></tagset>"
                                    "<tagset name=\"symbol\"><cgreen></tagset>"
                                    "<tagset name=\"example\"><i></tagset>"
                                    "<tagset name=\"range\"><cgreen></tagset>";
constexpr const char* helpSeparator = "<justify><s/></justify>";

// The control whose help stands for this one's.
template <typename Control>
Control& FindExplained(Control& control)
{
    return control.options.useParentHelp && !control.IsWindow() ? FindExplained<Control>(*control.GetParent())
                                                                : control;
}

MString GetInfo(const MXMLElement& help)
{
    const MString* info = help.FindAttribute("info");
    return info != nullptr ? helpSeparator + *info : MString();
}

MString MakeHeading(const char* text)
{
    return "<center invert=1 singleline=1><l2>" + Translate(text) + "</l2></center>";
}

MString ComposeUsage(const MXMLElement& help)
{
    MString usage = help.GetAttribute("control");
    for (const MXMLElement& hint : help)
        if (hint.GetName().EqualsNoCase("controlitem"))
            usage += Format("<li>{0}</li>", hint.GetText());
    return usage;
}

MModalValue RunViewer(MContentData content, MControl* owner, const MString& title, bool withBrowserButton)
{
    MViewerWindow viewer(owner, std::move(content), title);
    viewer.GetTopLevel().options.closeOnDeactivate = true;
    viewer.layout.minimalClientSize = { 400, 300 };
    viewer.SetCaptionButtons({ .minimize = false, .help = false });
    std::vector<MDialogButton> buttons = { { "closebutton", MButton::Kind::Close } };
    if (withBrowserButton)
        buttons.insert(buttons.begin(),
            { "Generate", MButton::Kind::Yes, MContentData::FromItemText(Translate("View in web browser")) });
    const MDialogButtons row = AddDialogButtons(viewer, buttons, withBrowserButton ? 1 : 0);
    (withBrowserButton ? *row.second : row.first).SetFocus();
    if (withBrowserButton)
        row.first.SetHelpText(Translate(
            "<name>View in web browser button</name> generates the documentation as HTML and opens it in your web "
            "browser. This has a few advantages. First you can control the layout, font sizes etc., the same way you "
            "are used to in your browser. Second, you can browse it offline, thus without having the software open, on "
            "your mobile for instance."));
    return RunDialog(viewer, owner);
}

void ShowInBrowser(MControl& control, const MDocumentationHook& documentation)
{
    const MString folder = documentation.getPageFolder();
    MFile::CreatePath(folder);
    MString name = control.GetName();
    name.ReplaceAll("Corvane ", "");
    const MString path = JoinPath(folder, MakeFileName(name + "_documentation.htm"));
    documentation.generate(control, path);
    MFile::Execute(path);
}

} // namespace

MString CollectHelpTexts(const MControl& control)
{
    if (!control.options.collectsHelp)
        return {};
    MString texts;
    for (const MCaptionButton* button : control.GetOwnedObjects<MCaptionButton>())
        if (button->IsVisible() && button->HasHelp())
            texts += helpSeparator + button->GetHelpText();
    for (const MControl* child : control.GetSubcontrols()) {
        if (!child->IsVisible() || !child->options.documented)
            continue;
        // To the user, what stands in a panel without a frame stands in the control around it.
        const bool onlyArranges = child->GetControlType() == MControlType::Empty && child->GetHelpText().IsEmpty();
        if (child->options.documentedChild || onlyArranges) {
            texts += CollectHelpTexts(*child);
        } else {
            MXMLElement help;
            child->WriteHelp(help);
            texts += GetInfo(help);
        }
    }
    return texts;
}

MString ComposeHelp(const MControl& control)
{
    const MControl& explained = FindExplained(control);
    MXMLElement help;
    for (const MControl* writer = &control; writer != explained.GetParent(); writer = writer->GetParent())
        writer->WriteHelp(help);

    MString body = GetInfo(help);
    if (const MString gathered = CollectHelpTexts(explained); !gathered.IsEmpty())
        body += gathered + "<p/><p><i><cgreen>"
            + Translate("Move mouse cursor on a control and press F1 to get detailed info about it. If the F1 key is "
                        "captured by another application, try using Ctrl+F1, Shift+F1 or another combination.")
            + "</cgreen></i></p>";
    if (const MString usage = ComposeUsage(help); !usage.IsEmpty()) {
        if (!body.IsEmpty())
            body = MakeHeading("Control meaning") + body + "<p/>";
        body += MakeHeading("General control usage") + "<tr><td><justify></justify>" + usage + "</td></tr>";
    }
    return body.IsEmpty() ? body : helpTagSets + body;
}

void ShowControlHelp(MHelpRequest request, MControl& control, const MDocumentationHook& documentation)
{
    const MString markup = ComposeHelp(control);
    const MControlRef explained = &FindExplained(control);
    if (markup.IsEmpty()) {
        if (request == MHelpRequest::Explicit)
            ShowHelpViewer(MContentData::FromText(Translate("Sorry, no help is defined for this control.")), &control);
        else if (!control.IsWindow()) // F1 over a control without help explains what it is part of
            ShowControlHelp(request, *control.GetParent(), documentation);
    } else if (!documentation.generate) {
        ShowHelpViewer(MContentData::FromStml(markup), &control);
    } else if (ShowHelpViewerWithBrowserButton(MContentData::FromStml(markup), &control) && explained) {
        ShowInBrowser(*explained.Get(), documentation);
    }
}

void ShowHelpViewer(MContentData content, MControl* owner, const MString& title)
{
    RunViewer(std::move(content), owner, title, false);
}

bool ShowHelpViewerWithBrowserButton(MContentData content, MControl* owner, const MString& title)
{
    return RunViewer(std::move(content), owner, title, true) == MModalValue::Yes;
}

void ShowDocumentationGenerator(MControl& control, const MDocumentationHook& documentation)
{
    const MControlRef alive = &control;
    const std::optional<MString> path = MFileDialog::Choose({ .owner = &control,
        .name = "generatedocumentation",
        .title = Translate("Generate documentation"),
        .purpose = MFileDialog::Purpose::Save,
        .types = { { Translate("HTM files"), "htm" } },
        .folder = documentation.getAuthorFolder ? documentation.getAuthorFolder() : MString() });
    if (path && alive)
        documentation.generate(control, *path);
}
