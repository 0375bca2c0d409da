#pragma once

#include "gui/window/MControl.h"

// Owns one modeless window at a time. A window that is closed, by the user or along with its owner, is destroyed as
// soon as no handler is running, and at the latest with the slot. So clean up in its onClose, not in its destructor.
//
//     bandWindow.Open<BandWindow>(*this, band);
class MWindowSlot final : public MEventTarget {
public:
    MWindowSlot() = default;
    ~MWindowSlot() override;
    MWindowSlot(const MWindowSlot&) = delete;
    MWindowSlot& operator=(const MWindowSlot&) = delete;

    // Closes the current window, then builds and shows a new one. The new window's constructor sets its owner.
    template <typename Window, typename... Arguments>
    void Open(Arguments&&... arguments)
    {
        Close();
        Show(std::make_unique<Window>(std::forward<Arguments>(arguments)...));
    }
    void Show(std::unique_ptr<MControl> built);
    void Close();

    // Null while none is open.
    template <typename Window = MControl>
    Window* Get() const
    {
        return dynamic_cast<Window*>(window.get());
    }
    bool IsOpen() const { return window != nullptr; }

private:
    struct Closed;

    void OnWindowClosed(const MOnNotifyParams& params);
    void Retire();

    std::unique_ptr<MControl> window;
    // Closed windows, to be deleted after the current message.
    std::vector<std::weak_ptr<std::unique_ptr<MControl>>> closed;
};
