/*
 * Clamps a fractional pixel position to 1e8 either way, then rounds it.
 */
#include "gui/graphs/MGraphTransform.h"

#include "core/RoundHalfUp.h"

int MGraphTransform::Round(double pixel)
{
    constexpr MGraphRange reach{ -1e8, 1e8 };
    return static_cast<int>(RoundHalfUp(reach.Clamp(pixel) + roundingSlack));
}
