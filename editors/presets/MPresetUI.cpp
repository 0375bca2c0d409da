#include "editors/presets/MPresetUI.h"

#include "core/files/MFile.h"
#include "core/text/Translate.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "editors/presets/MPresetWindow.h"
#include "gui/lists/MMenu.h"
#include "gui/window/MWindows.h"
#include "presets/MPresetCommands.h"

MPresetUI::MPresetUI(MControl& owner, MPresetSource source, MPresetPreview preview)
    : owner(owner)
    , source(std::move(source))
    , preview(std::move(preview))
{
}

MPresetUI& AddPresetBar(MControl& owner, MPresetSource source, const MPresetBarOptions& options)
{
    MPresetUI& presets = owner.AddOwnedObject(std::make_unique<MPresetUI>(owner, std::move(source), options.preview));
    if (options.hasRandom)
        presets.CreateRandomButton();
    presets.CreatePresetBar(options.isFull, options.hasMenu);
    return presets;
}

MCaptionButton& MPresetUI::AddButton(
    const char* name, MContentData content, const char* help, void (MPresetUI::*handler)(const Click&))
{
    MCaptionButton& button = AddCaptionButton(owner, name, std::move(content));
    button.SetHelpText(Translate(help));
    button.onClick.Connect(this, handler);
    return button;
}

void MPresetUI::CreateRandomButton()
{
    const char* help = "<name>Random button</name> generates random settings using existing presets.";
    AddButton("Random", MContentData::FromItemText(Translate("Random")), help, &MPresetUI::OnRandom).separator = true;
}

void MPresetUI::CreatePresetBar(bool isFull, bool hasMenu)
{
    presetButton = &AddButton("presetbutton",
        isFull ? MContentData::FromTextAndImage(Translate("Presets"), MStdIcon::List)
               : MContentData::FromImage(MStdIcon::List),
        "<name>Presets button</name> displays a window where you can load and manage available presets. Hold "
        "<control>Ctrl</control> to load a random preset instead.",
        hasMenu ? &MPresetUI::OnPresetMenuButton : &MPresetUI::OnPresetsButton);
    MCaptionButton* last = presetButton;
    if (isFull) {
        AddButton("presetprevious", MContentData::FromImage(MStdIcon::Left),
            "<name><img icon=left> button</name> loads previous preset.", &MPresetUI::OnPreviousPreset);
        last = &AddButton("presetnext", MContentData::FromImage(MStdIcon::Right),
            "<name><img icon=right> button</name> loads next preset.", &MPresetUI::OnNextPreset);
    }
    last->separator = true;
}

bool MPresetUI::Run(const std::function<void(MPresetCommands&)>& command)
{
    const std::weak_ptr<bool> alive = life;
    MPresetDialogWindows::RunCommand(owner, source, command);
    return !alive.expired();
}

void MPresetUI::OpenPresetWindow()
{
    std::optional<MPresetFolder> library;
    // The host may have closed the editor during an exchange or a message.
    if (Run([&](MPresetCommands& commands) { library = commands.Open(); }) && library && owner.GetTopLevel().IsOpen())
        window.Open<MPresetWindow>(owner, source, preview, *library);
}

bool MPresetUI::ShowPresetMenu(const MString& editHelp, const MString& closeHelp)
{
    std::optional<MPresetFolder> library;
    if (!Run([&](MPresetCommands& commands) { library = commands.ReadLibrary(); }) || !owner.GetTopLevel().IsOpen())
        return false;
    if (!library || !MFile::Exists(GetManager().library.GetPath()))
        return true;

    // A preset's id is its index.
    const std::vector<MPreset> presets = library->GetPresets();
    const MMenuItem::Id editId = std::ssize(presets), addId = editId + 1;
    MMenu menu;
    for (MMenuItem::Id id = 0; id < editId; ++id)
        if (std::optional<MContentData> content = preview.MakePresetContent(presets[id]))
            menu.AddNewItem(std::move(*content), id);
    menu.AddItem(MMenuItem::WithDescription(
        "Add", Translate("Stores the present settings as a new preset."), MStdIcon::Add, addId));
    menu.AddItem(MMenuItem::WithDescription("Edit", editHelp, MStdIcon::Process, editId));
    menu.AddItem(MMenuItem::WithDescription("Close", closeHelp, MStdIcon::Close, MMenuItem::noId));

    const std::weak_ptr<bool> alive = life;
    if (menu.ShowModal(&owner) != MModalValue::OK || alive.expired())
        return false;
    const MMenuItem::Id chosen = menu.GetChosenId();
    if (chosen < editId)
        Run([&](MPresetCommands& commands) { commands.Load(presets[chosen]); });
    else if (chosen == addId)
        Run(&MPresetCommands::QuickAdd);
    return chosen == editId;
}

void MPresetUI::GenerateRandomSettingsSmart()
{
    Run(&MPresetCommands::GenerateRandomSettingsSmart);
}

void MPresetUI::OnPresetsButton(const Click&)
{
    if (MWindows::Get().GetInputState().control)
        Run(&MPresetCommands::LoadRandomPreset);
    else
        OpenPresetWindow();
}

void MPresetUI::OnPresetMenuButton(const Click&)
{
    if (ShowPresetMenu(
            Translate("Opens the window where you can load, sort and delete presets."), Translate("Closes this menu.")))
        OpenPresetWindow();
}

void MPresetUI::OnPreviousPreset(const Click&)
{
    Run([](MPresetCommands& commands) { commands.LoadPresetByOffset(-1); });
}

void MPresetUI::OnNextPreset(const Click&)
{
    Run([](MPresetCommands& commands) { commands.LoadPresetByOffset(1); });
}
