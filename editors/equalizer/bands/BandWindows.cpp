#include "editors/equalizer/bands/BandWindows.h"

#include "editors/equalizer/bands/MAdvancedDynamicSettingsWindow.h"
#include "editors/equalizer/bands/MBandWindow.h"

MWindowSetup BandWindows::GetSetup(Closing closing) const
{
    return { .owner = &owner, .closeOnDeactivate = closing == Closing::ByClickElsewhere };
}

void BandWindows::OpenBandWindow(int band, Closing closing)
{
    bandWindow.Open<MBandWindow>(GetSetup(closing), effect, band);
}

void BandWindows::OpenAdvancedDynamicSettingsWindow(int band, Closing closing)
{
    advancedWindow.Open<MAdvancedDynamicSettingsWindow>(GetSetup(closing), effect, band);
}

void BandWindows::OnOpenBandWindow(int band, MInputState input)
{
    if (input.control)
        OpenAdvancedDynamicSettingsWindow(band, Closing::ByClickElsewhere);
    else
        OpenBandWindow(band, Closing::ByClickElsewhere);
}
