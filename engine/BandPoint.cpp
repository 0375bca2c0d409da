#include "engine/BandPoint.h"

#include "core/DecimalRounding.h"
#include "engine/BandSettings.h"
#include "io/xml/MXMLDocument.h"
#include "values/descriptions/BandWidth.h"

#include <algorithm>
#include <cmath>

namespace {

void StoreHarmonicSwitches(const MXMLDocument& document, BandPoint::Harmonics& harmonics)
{
    if (document.IsLoading() && !document.GetElement().HasSubItem("Harmonics"))
        return;
    std::array<std::int8_t, BandPoint::Harmonics::limit> switches;
    std::copy(harmonics.areOn.begin(), harmonics.areOn.end(), switches.begin());
    document.GetSubItem("Harmonics").StoreByteValueArray("Item", 0, switches, 1);
    std::copy(switches.begin(), switches.end(), harmonics.areOn.begin());
}

} // namespace

BandPoint::BandPoint()
{
    ResetSettings(BandSettings::all, *this);
}

void BandPoint::Store(const MXMLDocument& document)
{
    StoreSettings(document, BandSettings::all, *this);
    StoreHarmonicSwitches(document, harmonics);

    MEnvelope& curve = dynamics.gainShape.curve;
    curve.Store(document.GetSubItem("DynamicGainShape"));
    if (curve.points.empty())
        curve.AddEndPoints(0, 1);
}

void BandPoint::RoundAsStored()
{
    for (const BandSetting* setting : BandSettings::all)
        if (setting->kind == MSetting::Kind::Real && setting != &BandSettings::width)
            setting->Set(*this, setting->RoundAsStored(setting->Get(*this)));
    width = GetWidthFromQ(RoundToDecimals(GetQFromWidth(width), storedQDecimals));
    if (!dynamics.gainShape.isEnabled)
        return;
    for (MEnvelope::Point& point : dynamics.gainShape.curve.points)
        for (double* number : { &point.x, &point.y, &point.c, &point.cx, &point.smoothX1, &point.smoothX2 })
            *number = RoundToDigits(*number, MXMLElement::storedDigits);
}

void BandPoint::InvertGain()
{
    // Avoid -0, and tiny remainders that would make a flat band count as an active one.
    for (double* level : { &gain, &dynamics.depth })
        *level = std::abs(*level) < 1e-50 ? 0 : -*level;
}
