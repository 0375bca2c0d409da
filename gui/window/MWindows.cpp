#include "gui/window/MWindows.h"

#include "core/MGuard.h"
#include "gui/style/MStyle.h"
#include "gui/window/MControlInvalidator.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/Rules.h"

namespace {

MWindows* instance = nullptr;

} // namespace

MWindows::MWindows(std::unique_ptr<MWindowSystem> windowSystem, std::unique_ptr<MStyle> style, MString stateFolder)
    : stateFolder(std::move(stateFolder))
    , system(std::move(windowSystem))
    , style(std::move(style))
{
    if (instance != nullptr)
        throw MException("The window system exists already.");
    passRequest.Connect(this, &MWindows::OnPassRequest);
    MEventProcessor::GetGlobal().SetWakeUp([this] { system->RequestForceExecuteEvents(); });
    instance = this;
    MLiveRound::requestPass = [] { instance->RequestPass(); };
}

MWindows::~MWindows()
{
    MLiveRound::requestPass = nullptr;
    MEventProcessor::GetGlobal().SetWakeUp({});
    while (!system->waitingForDeletion.empty())
        system->DeleteWaiting();
    while (!windows.empty())
        windows.back()->GetTopLevel().DestroySystemWindow();
    instance = nullptr;
}

MWindows& MWindows::Get()
{
    if (instance == nullptr)
        throw MException("There is no window system.");
    return *instance;
}

MWindows* MWindows::Find()
{
    return instance;
}

void MWindows::RepaintWindowsOfStyle(const MStyle& changed)
{
    for (const MControlRef& window : std::vector<MControlRef>(windows.begin(), windows.end()))
        if (window && &window->GetStyle() == &changed)
            window->GetTopLevel().ForgetMinimalSize();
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
