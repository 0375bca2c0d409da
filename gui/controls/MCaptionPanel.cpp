#include "gui/controls/MCaptionPanel.h"

#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/SaveScreenshot.h"
#include "gui/style/MStyle.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr int separatorWidth = 8;

bool AreAuthorKeysHeld()
{
    const MInputState input = MWindows::Get().GetInputState();
    return input.control && input.alt && input.shift;
}

} // namespace

void MCaptionPanel::Install(MWindows& windows)
{
    Install(windows, {});
}

void MCaptionPanel::Install(MWindows& windows, AuthorTools tools)
{
    windows.services.updateCaptionPanel = [tools = std::move(tools)](MControl& owner) {
        const MTopLevel::Pause pause(owner.GetTopLevel()); // the owner is being arranged right now
        if (!owner.captionPanel)
            owner.captionPanel = &owner.Add<MCaptionPanel>(tools);
        static_cast<MCaptionPanel*>(owner.captionPanel.Get())->Update();
    };
}

MButton& MCaptionPanel::CreateButton(MControl& panel, MString name, MContentData content)
{
    MButton& button = panel.Add<MButton>(std::move(name), std::move(content));
    button.SetControlType(MControlType::CaptionButton);
    button.layout.ratio.x = 0;
    button.options.tabStop = false;
    return button;
}

MCaptionPanel::MCaptionPanel(MControl* owner, AuthorTools tools)
    : MPanel(owner, "CaptionPanel")
    , tools(std::move(tools))
{
    layout.overlay = true;
    options.enableSaveState = false;
    options.keepOnRebuild = true;
    options.documented = false;
    options.independent = true;
}

// The layouts are made anew each time, from right to left, so a button that is wanted later still gets its proper
// place.
void MCaptionPanel::Update()
{
    MControl& owner = GetOwner();
    Place(GetStyle().GetCaptionLayout(owner.GetLook())->GetContentRectangle(owner.GetSize().width));
    DeleteLayouts();
    UpdateStandardButtons();

    const bool anyStandard = !GetLayouts().empty();
    const std::vector<MCaptionButton*> own = owner.GetOwnedObjects<MCaptionButton>();
    for (int i = int(own.size()) - 1; i >= 0; --i) {
        if (anyStandard && own[i]->separator && own[i]->IsVisible())
            AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .right = ScaleX(separatorWidth) });
        Append(own[i]->UpdateButton(*this, i));
    }
    SetVisible(true);
}

void MCaptionPanel::UpdateStandardButtons()
{
    const MControl& owner = GetOwner();
    const MCaptionButtons wanted = owner.GetCaptionButtons();
    const bool isWindow = owner.IsWindow();

    UpdateButton("Close", isWindow && wanted.close, MStdIcon::Close, &MCaptionPanel::OnClose);
    if (MButton* button = UpdateButton("Maximize", CanMaximize(), MStdIcon::Maximize, &MCaptionPanel::OnMaximize))
        Bind(*button, MakeSwitch([&top = GetTopLevel()] { return top.IsMaximized(); }, [](bool) {}));
    UpdateButton("Minimize", isWindow && wanted.minimize && GetTopLevel().CanMinimize(), MStdIcon::Minimize,
        &MCaptionPanel::OnMinimize);
    const MStdIcon arrow = owner.IsCollapsed() ? MStdIcon::Right : MStdIcon::Collapse;
    if (MButton* button = UpdateButton("Collapse", owner.options.collapsable, arrow, &MCaptionPanel::OnCollapse)) {
        button->SetContentData(MContentData::FromImage(arrow));
        button->SetContentSpacing({});
    }
    const bool hasHelp = wanted.help && !owner.options.useParentHelp && owner.HasHelp();
    MButton* help = UpdateButton("Help", hasHelp, MStdIcon::Help, &MCaptionPanel::OnHelp);
    if (help != nullptr && !help->onRightClick.HasReceiver())
        help->onRightClick.Connect(this, &MCaptionPanel::OnHelpRightClick);
}

// Null while it has never been shown.
MButton* MCaptionPanel::UpdateButton(const char* name, bool shown, MStdIcon icon, Handler onButtonClick)
{
    auto* button = static_cast<MButton*>(FindControl(name));
    if (button == nullptr && shown) {
        button = &CreateButton(*this, name, MContentData::FromImage(icon));
        button->SetContentSpacing({});
        button->options.useParentHelp = true;
        button->onClick.Connect(this, onButtonClick);
    }
    if (button != nullptr)
        button->SetVisible(shown);
    if (shown)
        Append(*button);
    return button;
}

void MCaptionPanel::Append(MButton& button)
{
    AddLayout<MLayoutRight>().AddControl(button);
    button.ApplyStyleDefaultSize();
    button.ComputeLayoutMinimalSize();
}

bool MCaptionPanel::CanMaximize() const
{
    const MControl& owner = GetOwner();
    const MTopLevel& topLevel = GetTopLevel();
    return owner.IsWindow() && owner.GetCaptionButtons().maximize && !owner.layout.plastic && !topLevel.IsEmbedded()
        && topLevel.options.resizableX && topLevel.options.resizableY;
}

bool MCaptionPanel::OnEvent(const MSystemEvent& event)
{
    // Two quick clicks on one of the buttons are two clicks.
    if (event.type != MSystemEvent::LeftDoubleClick || FindChildAt(event.position) != nullptr)
        return MPanel::OnEvent(event);
    if (GetOwner().options.collapsable)
        OnCollapse({});
    else if (CanMaximize())
        OnMaximize({});
    else
        return false;
    return true;
}

void MCaptionPanel::OnClose(const MOnClickParams&)
{
    GetTopLevel().QueryAndCloseWindow();
}

void MCaptionPanel::OnMaximize(const MOnClickParams&)
{
    if (GetTopLevel().IsMaximized())
        GetTopLevel().Restore();
    else
        GetTopLevel().Maximize();
}

void MCaptionPanel::OnMinimize(const MOnClickParams&)
{
    GetTopLevel().Minimize();
}

void MCaptionPanel::OnCollapse(const MOnClickParams&)
{
    GetOwner().ToggleCollapsed();
}

// The next two copy their handlers, which may run a modal loop in which this panel is destroyed.
void MCaptionPanel::OnHelp(const MOnClickParams&)
{
    if (const auto showGenerator = tools.showDocumentationGenerator; showGenerator && AreAuthorKeysHeld())
        showGenerator(GetOwner());
    else
        GetOwner().ShowHelp(MHelpRequest::Explicit);
}

void MCaptionPanel::OnHelpRightClick(const MOnClickParams&)
{
    if (!AreAuthorKeysHeld())
        return;
    try {
        SaveScreenshot(GetWindow(), tools.screenshotFolder, tools.productName);
    } catch (const MException& error) {
        if (const auto showError = MWindows::Get().services.showError)
            showError(GetWindow(), error.GetMessage());
    }
}
