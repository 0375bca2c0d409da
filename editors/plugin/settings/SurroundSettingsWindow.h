#pragma once

#include "gui/window/MWindow.h"
#include "plugin/MProcessingSettings.h"
#include "values/MLive.h"

// The window "Surround settings": which channels the surround mode processes, and what they are called in 5.1, 6.1 and
// 7.1.
class SurroundSettingsWindow final : public MWindow {
public:
    SurroundSettingsWindow(MControl& owner, MLive<MProcessingSettings> processing);
};
