#include "editors/plugin/MEditorWindow.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/MGuard.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "io/xml/MXMLDocument.h"
#include "plugin/MUserPreferences.h"

#include <algorithm>
#include <cmath>

namespace {

// The editor's largest size: beyond every screen, and within what hosts and memory can take.
constexpr MSize largest = { 8192, 8192 };

// The room for the host's frame around the editor, with the bars that many hosts have above it.
constexpr MSize hostFrame = { 31, 60 };

// Whether a size is another one times some factor, but for the rounding.
bool IsMultipleOf(MSize size, MSize other)
{
    const double difference = double(size.width) * other.height - double(size.height) * other.width;
    return std::abs(difference) < std::max(other.width, other.height);
}

} // namespace

MEditorWindow::MEditorWindow(MAudioEffectPluginToAudioPluginAdapter& plugin)
    : MWindow(plugin.makerName + " " + plugin.productName, { .isAlwaysEmbedded = true })
    , plugin(plugin)
{
    SetCaption(plugin.productName, MCaptionType::Large);
    SetCaptionButtons({ .close = false, .maximize = false, .minimize = false });
    layout.minimalClientSize = plugin.editor.defaultSize;

    MWindowOptions& window = GetTopLevel().options;
    window.closeOnEscape = false;
    window.moveToScreenCenter = false;
    window.saveWindowPos = false;
    window.saveWindowSize = false;
    window.keepWindowSize = true;
    window.roomAround = hostFrame;
    window.maximalSize = largest;
    window.editorMode = MUserPreferences::GetEditorMode();
    onDetachRequest.Connect(this, &MEditorWindow::OnDetachRequest);
    onRecreateRequest.Connect(this, &MEditorWindow::OnRecreateRequest);
    plugin.onLoad.Connect(this, &MEditorWindow::OnLoad);
    AddOwnRules();
}

void MEditorWindow::AddOwnRules()
{
    On(*this, GetTopLevel().onGestureEnd, [this] {
        ticksOfOpening = 0; // the user works with it already
        EndGesture();
    });
    // A host that is stopped sends no block with which it could hear of presets, snapshots and random settings.
    Follow(*this, [this] {
        if (plugin.editor.IsOpen() && plugin.haveValuesChanged.exchange(false))
            plugin.SendChangedValues();
    });
}

void MEditorWindow::PrepareEditorWindow()
{
    GetTopLevel().Redraw();
    if (const MSize stored = MUserPreferences::GetDefaultSize(plugin.productName); stored.width > 0) {
        // It may have been stored on a larger screen.
        TakeSize(stored.AtMost(MWindows::Get().GetSystem().GetWorkArea().Size() - hostFrame));
    }
    initialSize = GetSize();
}

void MEditorWindow::OnRecreateRequest(const MOnNotifyParams&)
{
    // Wait while a dialog is open: the handler that has opened it belongs to a control that would be deleted.
    isRecreationDue = MWindows::Get().GetSystem().GetInnermostModal() != nullptr;
    if (isRecreationDue)
        return;
    MTopLevel& top = GetTopLevel();
    const MSize before = GetSize();
    top.CloseOwnedWindows();
    // The host hears only of the size that comes out at the end.
    hostKnowsSize = true;
    std::exception_ptr failure;
    try {
        {
            const MTopLevel::Pause pause(top);
            DeleteOwnedObjects();
            DeleteChildren();
            Place(MRect::At(GetPosition(), { 1, 1 }));
            top.ForgetMinimalSize();
            top.options.editorMode = MUserPreferences::GetEditorMode();
            AddOwnRules();
            CreateEditorContents();
        }
        PrepareEditorWindow();
    } catch (...) {
        // Remove what was built: half an editor may have controls that depend on the missing half.
        failure = std::current_exception();
        MGuard("MEditorWindow::OnRecreateRequest", [&] {
            DeleteOwnedObjects();
            DeleteChildren();
            Place(MRect::At(GetPosition(), before));
            top.Redraw();
        });
    }
    hostKnowsSize = false;
    hasLostContents = failure != nullptr;
    OnResize(before, GetSize());
    if (failure)
        std::rethrow_exception(failure);
}

void MEditorWindow::OnLoad(const MOnNotifyParams&)
{
    // Without a drag the next tick is soon enough, or quick loads would keep the editor busy with nothing else.
    if (!GetTopLevel().IsMouseHeld())
        return;
    Actualise();
    GetTopLevel().NoteLoad();
}

void MEditorWindow::StoreCurrentSizeAsDefault()
{
    MUserPreferences::SetDefaultSize(plugin.productName, GetSize());
    initialSize = GetSize();
}

void MEditorWindow::Open(void* hostWindow)
{
    onDetachRequest.ClearQueue();
    if (hasLostContents)
        RecreateEditor();
    whileOpen.emplace(MGUITurn::Claim::Lasting);
    ticksOfOpening = 3; // hosts also set the size a moment later
    awaitsHostsSize = true;
    GetTopLevel().SetSystemParent(hostWindow);
    plugin.editor.SetOpen(true);
    plugin.editor.Update();
    ProcessUpdate();
    knownChangeCount = MLiveRound::GetChangeCount();
    MGuard("MEditorWindow::Open", [&] { knownSettings = ReadSettings(); });
    SetTimer(updateInterval);
    Show();
    wasOnScreen = GetTopLevel().IsVisible();
}

void MEditorWindow::Detach()
{
    whileOpen.reset(); // the caller has a turn of its own
    plugin.editor.SetOpen(false);
    StopTimer();
    // Even if hiding fails, the editor has to leave the host's window, which the host destroys next.
    MGuard("MEditorWindow::Detach", [&] { GetTopLevel().CloseOwnedWindows(); });
    MGuard("MEditorWindow::Detach", [&] { GetTopLevel().HideWindowTree(); });
    GetTopLevel().SetSystemParent(nullptr);
    if (const std::optional<MSize> chosen = std::exchange(chosenSize, std::nullopt))
        TakeSize(*chosen);
    EndGesture();
    MGuard("MEditorWindow::Detach", [&] { ReportSettings(); });
}

void MEditorWindow::EndGesture()
{
    if (plugin.hostAdapter != nullptr && !GetTopLevel().IsMouseHeld())
        plugin.hostAdapter->EndGesture();
}

MXMLElement MEditorWindow::ReadSettings() const
{
    MXMLElement settings;
    plugin.Store(MXMLDocument::Save(settings));
    return settings;
}

// Slopes, areas, snapshots and much else are no parameters. A host that hears of no change closes its project without
// asking, and they would be lost.
void MEditorWindow::ReportSettings()
{
    const std::uint64_t changeCount = MLiveRound::GetChangeCount();
    if (changeCount == std::exchange(knownChangeCount, changeCount) || plugin.hostAdapter == nullptr)
        return;
    const MXMLElement settings = ReadSettings();
    if (settings == knownSettings)
        return;
    knownSettings = settings;
    plugin.hostAdapter->ReportUnsavedSettings();
}

void MEditorWindow::TakeSize(MSize wanted)
{
    const bool before = std::exchange(hostKnowsSize, true);
    MGuard("MEditorWindow::TakeSize", [&] { SetSize(GetTopLevel().LimitSize(wanted)); });
    hostKnowsSize = before;
}

// Some hosts multiply the size that they are told by the screen's scaling, and give that back while they open the
// editor, or seconds later. If it were kept, the editor would grow with every opening.
void MEditorWindow::FollowHost(MSize wanted)
{
    if (wanted == GetSize())
        return;
    const MSize own = chosenSize.value_or(GetSize());
    const bool isLateAnswer = std::exchange(awaitsHostsSize, false) && IsMultipleOf(wanted, own);
    const bool isOpening = !plugin.editor.IsOpen() || ticksOfOpening > 0 || isLateAnswer;
    chosenSize = isOpening ? std::optional(own) : std::nullopt;
    TakeSize(wanted);
}

// Tells the host of a new size, because the user has dragged the editor's edge or its controls need more room.
void MEditorWindow::OnResize(MSize before, MSize after)
{
    MAudioPluginAdapter* host = plugin.hostAdapter;
    if (hostKnowsSize)
        return;
    if (plugin.editor.IsOpen() && host != nullptr && !host->ChangeEditorSize(after))
        TakeSize(before);
    else // the host may have answered with another one
        chosenSize = after != GetSize() ? std::optional(after) : std::nullopt;
}

void MEditorWindow::UpdateClientRectangle()
{
    MWindow::UpdateClientRectangle();
    plugin.editor.SetLastSize(GetSize());
}

void MEditorWindow::OnTimer()
{
    ticksOfOpening = std::max(ticksOfOpening - 1, 0);
    // Some hosts only hide their frame, and tell nobody.
    if (const bool isOnScreen = GetTopLevel().IsVisible(); std::exchange(wasOnScreen, isOnScreen) && !isOnScreen) {
        GetTopLevel().CloseOwnedWindows();
        GetTopLevel().mouse.Leave();
    }
    if (isRecreationDue)
        RecreateEditor();
    EndGesture(); // the event that tells of it is lost when memory runs out
    if (!GetTopLevel().IsMouseHeld())
        ReportSettings();
    plugin.editor.Update();
    ProcessUpdate();
}

void MEditorWindow::ProcessUpdate()
{
    if (const std::unique_ptr<MEffectEditor>& effectEditor = plugin.GetEffect().editor)
        effectEditor->ProcessUpdate();
}
