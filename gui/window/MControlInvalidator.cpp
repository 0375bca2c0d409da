/*
 * Registers with MWindows for as long as it lives, and turns pending requests into one Invalidate
 * if the control still exists.
 */
#include "gui/window/MControlInvalidator.h"

#include "gui/window/MWindows.h"

MControlInvalidator::MControlInvalidator(MControl& control)
    : control(&control)
{
    MWindows::Get().Add(*this);
}

MControlInvalidator::~MControlInvalidator()
{
    if (MWindows* windows = MWindows::Find())
        windows->Remove(*this);
}

void MControlInvalidator::Process()
{
    if (requested.exchange(false, std::memory_order_acquire) && control)
        control->Invalidate();
}
