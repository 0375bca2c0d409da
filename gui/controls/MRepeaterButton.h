#pragma once

#include "gui/controls/MButton.h"

// An auto-repeat button: it fires when it goes down, and then ever faster while it is held.
class MRepeaterButton : public MButton {
public:
    using MButton::MButton;

protected:
    void BeginPress(MPoint point) override;
    void EndPress(MPoint, bool) override { StopTimer(); }
    void OnTimer() override;

private:
    // The timing of the repeats, in milliseconds.
    static constexpr int initialDelay = 200;
    static constexpr int minimalInterval = 40;
    int interval = initialDelay;
};
