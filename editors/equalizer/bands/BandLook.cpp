#include "editors/equalizer/bands/BandLook.h"

#include "core/MGuard.h"
#include "core/text/MFormat.h"
#include "gui/style/MStyle.h"
#include "gui/style/ScaledPictures.h"
#include "gui/window/MControl.h"

namespace {

MImageSource GetBuiltInImage(const MString& id, const MControl& control)
{
    struct Loaded {
        MSize scale;
        MBitmap picture;
    };
    return MImageSource([id, &control, loaded = std::make_shared<Loaded>()] {
        const MStyle& style = control.GetStyle();
        if (const MSize scale = style.Resize({ 100, 100 }); std::exchange(loaded->scale, scale) != scale)
            loaded->picture = MGuard("GetBuiltInImage", MBitmap(), [&] { return LoadBuiltInPicture(id, style); });
        return &loaded->picture;
    });
}

} // namespace

MColor GetBandColor(int band)
{
    // The colours of the discs in resources/artwork/equalizer.py.
    static constexpr std::array<std::uint32_t, 5> colors = { 0xD9483B, 0xE08A1E, 0x3F9D3A, 0x2779C4, 0x8A4FB8 };
    return MColor::FromRGB(colors.at(band));
}

MImageSource GetBandImage(int band, bool isEnabled, const MControl& control)
{
    return GetBuiltInImage(Format(isEnabled ? "eqeqpoint{0}" : "eqeqpoint{0}off", band + 1), control);
}

MImageSource GetTypeImage(ValtrixProcessorFilters::FilterType type, const MControl& control)
{
    return GetBuiltInImage(Format("eq{0}", GetTraits(type).imageName), control);
}
