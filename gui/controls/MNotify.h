#pragma once

// Whether a change is announced through the control's onNotify, as those of the user are.
enum class MNotify { No, Yes };
