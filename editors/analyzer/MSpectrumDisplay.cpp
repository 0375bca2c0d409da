/*
 * Turns an array of magnitudes into one display level per pixel column. Configure derives the
 * gains, kernel and bands from the settings; Process and ToLevels then change a spectrum in place,
 * and SampleColumns reads the resulting levels. Configure has to run first, since the gains start
 * as zeros. The points are evenly spaced along the logarithm of the frequency, which the slope,
 * the bands and the sampling all rely on.
 */
#include "editors/analyzer/MSpectrumDisplay.h"

#include "core/Decibels.h"
#include "platform/signal/Vector.h"

#include <algorithm>

void MSpectrumDisplay::Configure(const MAnalyzerSettings& settings, double highestFrequency)
{
    logFrequencies.max = std::log10(highestFrequency);
    // The range is in decades, and dividing by log10(2) makes octaves of it: 20 Hz to 20 kHz is 3
    // decades or about 9.97 octaves.
    const double octavesPerPoint = logFrequencies.Length() / std::log10(2) / displayPointCount;
    const double step = ToAmplitude(settings.slope * octavesPerPoint);
    double gain = ToAmplitude(settings.gain);
    // A constant number of decibels per octave is a constant factor per point. The first point
    // gets the plain gain; with a slope of 3 over ten octaves, the last gets nearly 30 dB more.
    for (float& each : gains)
        each = static_cast<float>(std::exchange(gain, gain * step));

    kernel.SetWidth(settings.GetSmoothingWidth());
    keepsPeaks = settings.isSmoothingMaximized;
    // The bands divide the whole range evenly, so 30 of them are thirds of an octave when it spans
    // about ten octaves. With 0, AverageBands does nothing.
    bandCount = settings.viewType == MAnalyzerViewType::ThirdOctaves ? 30
        : settings.viewType == MAnalyzerViewType::Octaves            ? 10
                                                                     : 0;
    // ToLevels divides by this, so it must be below 0.
    lowestLevel = static_cast<float>(settings.resolution);
}

void MSpectrumDisplay::Process(MSpectrum& magnitudes)
{
    VectorMultiply(magnitudes.data(), magnitudes.data(), gains.data(), displayPointCount);
    // A stored comparison may hold any number; sums of them have to stay finite.
    VectorClamp(magnitudes.data(), displayPointCount, 1e-20f, 1e20f);
    if (kernel.GetHalfWidth() > 1 && keepsPeaks)
        kernel.ApplyKeepingPeaks(magnitudes);
    else if (kernel.GetHalfWidth() > 1)
        kernel.Apply(magnitudes);
    AverageBands(magnitudes);
}

void MSpectrumDisplay::AverageBands(MSpectrum& magnitudes) const
{
    for (int band = 0; band < bandCount; ++band) {
        // A band ends where the next begins, so rounding leaves neither gaps nor overlaps. With
        // 1000 points and 30 bands, band 0 has 33 points and band 2 has 34.
        const int first = band * displayPointCount / bandCount;
        const int count = (band + 1) * displayPointCount / bandCount - first;
        VectorFill(&magnitudes[first], count, VectorSum(&magnitudes[first], count) / static_cast<float>(count));
    }
}

void MSpectrumDisplay::ToLevels(MSpectrum& magnitudes) const
{
    constexpr float decibelsPerNeper = 8.685889f;
    float* const values = magnitudes.data();
    // The floor keeps zeros away from the logarithm. It equals -200 dB, which is far below a
    // display that ends at -90.
    VectorRaiseTo(values, displayPointCount, 1e-10f);
    VectorLogarithm(values, values, displayPointCount);
    // The natural logarithm times 20 / ln(10) is decibels. With a bottom of -90, a magnitude of
    // 0.1 is -20 dB and becomes 1 - 20 / 90, about 0.78.
    VectorMultiply(values, displayPointCount, decibelsPerNeper / -lowestLevel);
    VectorAdd(values, displayPointCount, 1);
}

void MSpectrumDisplay::SampleColumns(
    const MAnalyzerCurve& levels, const MGraphTransform& transform, std::span<double> columns) const
{
    constexpr int lastPoint = displayPointCount - 1;
    const MSpectrum& values = levels.values;
    const double pointsPerColumn = transform.StepX() / logFrequencies.Length() * displayPointCount;
    // Points lie in the middle of their shares of the range, hence the half; this is the inverse
    // of GetLogFrequency.
    const double firstPoint = logFrequencies.FractionOf(transform.visible.x.min) * displayPointCount - 0.5;
    // The bounds are tested before the neighbours are read. Of two equal highest points, the left
    // one counts.
    const auto isPeak
        = [&](int i) { return i > 0 && i < lastPoint && values[i] > values[i - 1] && values[i] >= values[i + 1]; };

    for (std::size_t column = 0; column < columns.size(); ++column) {
        // With 5 points per column, the peak is sought 2 points to either side. Zoomed in to one
        // point per column or fewer, the plain value suffices.
        const double point = firstPoint + double(column) * pointsPerColumn, position = point / lastPoint;
        // On slopes the higher of two points would make steps, so it counts only where it is a peak.
        if (point > displayPointCount)
            columns[column] = 0;
        else if (pointsPerColumn > 3)
            columns[column] = levels.GetPeakAround(position, static_cast<int>(pointsPerColumn) / 2);
        else if (pointsPerColumn > 1 && (isPeak(static_cast<int>(point)) || isPeak(static_cast<int>(point) + 1)))
            columns[column] = levels.GetPeakAt(position);
        else
            columns[column] = levels.GetValueAt(position);
    }
}
