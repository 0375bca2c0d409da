#include "editors/equalizer/bands/BandLook.h"

#include "core/text/MFormat.h"
#include "gui/style/ScaledPictures.h"

MColor GetBandColor(int band)
{
    // Those of the discs in resources/artwork/equalizer.py.
    static constexpr std::array<std::uint32_t, 5> colors = { 0xD9483B, 0xE08A1E, 0x3F9D3A, 0x2779C4, 0x8A4FB8 };
    return MColor::FromRGB(colors.at(band));
}

MBitmap LoadBandImage(int band, const MStyle& style)
{
    return LoadBuiltInPicture(Format("eqeqpoint{0}", band + 1), style);
}
