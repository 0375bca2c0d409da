#include "gui/window/MWindowSlot.h"

#include "core/MGuard.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

struct MWindowSlot::Closed final : MObject {
    std::shared_ptr<std::unique_ptr<MControl>> window = std::make_shared<std::unique_ptr<MControl>>();
};

MWindowSlot::~MWindowSlot()
{
    MGuard("MWindowSlot::~MWindowSlot", [&] { Close(); });
    // Delete the closed windows now: the data that they show may be destroyed right after the slot, with no message
    // between.
    if (const MWindows* windows = MWindows::Find(); windows != nullptr && !windows->GetSystem().IsInsideMessage())
        for (const auto& each : closed)
            if (const auto waiting = each.lock())
                waiting->reset();
}

void MWindowSlot::Show(std::unique_ptr<MControl> built)
{
    Close();
    window = std::move(built);
    try {
        window->onClose.Connect(this, &MWindowSlot::OnWindowClosed);
        window->ShowModeless(window->GetTopLevel().GetOwner());
    } catch (...) {
        // The window was never open, but its constructor may have begun something that only onClose ends.
        if (const std::unique_ptr<MControl> failed = std::move(window))
            failed->onClose.Send({ .sender = failed.get() });
        throw;
    }
}

void MWindowSlot::Close()
{
    const MControlRef closing = window.get();
    try {
        Retire();
    } catch (const std::bad_alloc&) {
        closing->GetTopLevel().Close(); // it stays in the slot, but what has to end with it ends
        throw;
    }
    if (closing)
        closing->GetTopLevel().Close();
}

void MWindowSlot::OnWindowClosed(const MOnNotifyParams& params)
{
    if (params.sender == window.get())
        Retire();
}

void MWindowSlot::Retire()
{
    if (window == nullptr)
        return;
    auto waiting = std::make_unique<Closed>();
    std::erase_if(closed, [](const auto& each) { return each.expired(); });
    closed.push_back(waiting->window);
    *waiting->window = std::move(window);
    MWindows::Get().GetSystem().DeleteAfterMessage(std::move(waiting));
}
