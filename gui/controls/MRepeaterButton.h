#pragma once

#include "gui/controls/MButton.h"

// Is pressed as soon as it goes down, and again and again while it is held, ever faster.
class MRepeaterButton : public MButton {
public:
    using MButton::MButton;

protected:
    void BeginPress(MPoint point) override;
    void EndPress(MPoint, bool) override { StopTimer(); }
    void OnTimer() override;

private:
    // Milliseconds
    static constexpr int initialDelay = 200;
    static constexpr int minimalInterval = 40;
    int interval = initialDelay;
};
