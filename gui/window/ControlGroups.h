#pragma once

#include <span>

class MControl;

void SetControlsEnabled(std::span<MControl* const> controls, bool enabled);
void ActualiseControls(std::span<MControl* const> controls);
// Hides all of these siblings but the chosen one, which may be null, and arranges their parent once.
void ShowOnly(std::span<MControl* const> siblings, const MControl* chosen);
