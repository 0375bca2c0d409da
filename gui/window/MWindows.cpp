#include "gui/window/MWindows.h"

#include "core/MGuard.h"
#include "gui/style/MStyle.h"
#include "gui/window/MControlInvalidator.h"
#include "gui/window/MGUIState.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/Rules.h"

MWindows::MWindows(std::unique_ptr<MWindowSystem> windowSystem, std::unique_ptr<MStyle> style, MString stateFolder)
    : stateFolder(std::move(stateFolder))
    , system(std::move(windowSystem))
    , style(std::move(style))
{
    if (Find() != nullptr)
        throw MException("The window system exists already.");
    passRequest.Connect(this, &MWindows::OnPassRequest);
    showRequest.Connect(this, &MWindows::OnShowRequest);
    MEventProcessor::GetGlobal().SetWakeUp([this] { system->RequestForceExecuteEvents(); });
    MGUIState::Get().root = this;
    MLiveRound::GetState().requestPass = [] { Get().RequestPass(); };
}

MWindows::~MWindows()
{
    MLiveRound::GetState().requestPass = nullptr;
    MEventProcessor::GetGlobal().SetWakeUp({});
    while (!system->waitingForDeletion.empty())
        system->DeleteWaiting();
    while (!windows.empty())
        windows.back()->GetTopLevel().DestroySystemWindow();
    MGUIState::Get().root = nullptr;
}

MWindows& MWindows::Get()
{
    MWindows* const root = Find();
    if (root == nullptr)
        throw MException("There is no window system.");
    return *root;
}

MWindows* MWindows::Find()
{
    return MGUIState::Get().root;
}

void MWindows::RepaintWindowsOfStyle(const MStyle& changed)
{
    for (const MControlRef& window : std::vector<MControlRef>(windows.begin(), windows.end()))
        if (window && &window->GetTopLevel().GetChosenStyle() == &changed)
            window->GetTopLevel().ForgetMinimalSize();
}

void MWindows::ShowFromAnyThread(MControlRef window)
{
    ShowParams request;
    request.window = window;
    if (const MGUITurn turn(MGUITurn::Claim::IfOwn); turn)
        OnShowRequest(request);
    else
        showRequest.Post(request);
}

void MWindows::OnShowRequest(const ShowParams& request)
{
    if (request.window)
        request.window->Show();
}

void MWindows::RequestPass()
{
    // If posting fails for lack of memory, the editor's timer brings the next pass.
    if (!isPassDue)
        isPassDue = MGuard("MWindows::RequestPass", false, [&] { return passRequest.Post({}); });
}

void MWindows::OnPassRequest(const MOnNotifyParams&)
{
    MGuard("MWindows::OnPassRequest", [&] {
        MLiveRound::Begin();
        for (const MControlRef& window : std::vector<MControlRef>(windows.begin(), windows.end()))
            if (window && window->GetTopLevel().IsOpen() && window->IsVisible())
                ApplyRules(*window.Get());
    });
    isPassDue = false;
}

void MWindows::SetForcedCursor(MStdCursor cursor)
{
    forcedCursor = cursor;
    RefreshCursor();
}

void MWindows::ResetForcedCursor()
{
    forcedCursor.reset();
    RefreshCursor();
}

void MWindows::RefreshCursor()
{
    if (MControl* foreground = system->GetForegroundControl())
        foreground->RefreshCursor();
}

void MWindows::Add(MControlInvalidator& invalidator)
{
    if (invalidators.empty())
        system->SetTicker(MControlInvalidator::interval);
    invalidators.push_back(&invalidator);
}

void MWindows::Remove(MControlInvalidator& invalidator)
{
    if (std::erase(invalidators, &invalidator) != 0 && invalidators.empty())
        system->SetTicker(0);
}

void MWindows::ProcessInvalidators()
{
    for (MControlInvalidator* invalidator : invalidators)
        invalidator->Process();
}
