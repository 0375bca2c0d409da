#include "dsp/analyzer/MAnalyzerSettings.h"

#include "core/RoundHalfUp.h"
#include "core/text/MFormat.h"
#include "dsp/analyzer/AnalyzerSettings.h"
#include "dsp/analyzer/StoreComparisonData.h"
#include "values/AudibleRange.h"
#include "values/geometry/StoreColor.h"

namespace {

template <typename Operation>
void ForEachSetting(Operation&& operation)
{
    using namespace AnalyzerSettings;
    for (const AnalyzerSetting* setting : general)
        operation(*setting);
    for (const AnalyzerSetting* setting : { &prefilterDepth, &sonogramEnabled, &sonogramAlpha })
        operation(*setting);
}

// Older documents hold a size or a factor itself, and not its power of two.
void LoadPower(const MXMLElement& element, const char* name, const AnalyzerSetting& power, MAnalyzerSettings& settings)
{
    if (const MString* number = element.FindAttribute(name))
        power.Set(settings, std::floor(std::log2(number->ToDouble())));
}

void LoadOlderForms(const MXMLElement& element, MAnalyzerSettings& settings)
{
    LoadPower(element, "FFTSize", AnalyzerSettings::fftSize, settings);
    LoadPower(element, "Overlap", AnalyzerSettings::overlap, settings);
    if (const MString* isShown = element.FindAttribute("ShowComparison"))
        settings.comparisonGraph.isEnabled = isShown->ToInteger() != 0;
    // "DirectSound" is in the list of names, but there is no such window.
    if (element.GetAttribute("WindowType").EqualsNoCase("DirectSound"))
        AnalyzerSettings::windowType.Reset(settings);
}

void StorePrefilter(const MXMLDocument& document, MAnalyzerSettings& settings)
{
    settings.prefilter.Store(document);
    if (settings.prefilter.points.empty())
        settings.prefilter.AddEndPoints(0, 0);
    AnalyzerSettings::prefilterDepth.Store(document, settings);
}

} // namespace

MAnalyzerSettings::MAnalyzerSettings()
{
    ForEachSetting([this](const AnalyzerSetting& setting) { setting.Reset(*this); });

    prefilter.minX = std::log10(lowestAudibleFrequency);
    prefilter.maxX = std::log10(highestAudibleFrequency);
    prefilter.minY = -90;
    prefilter.maxY = 20;
    prefilter.AddEndPoints(0, 0);

    graphs = { {
        { .isEnabled = true,
            .isFilled = true,
            .showsPeaks = true,
            .showsColorValues = true,
            .color = MColor::FromRGB(0x0000AC) },
        { .color = MColor::FromRGB(0x00AC00) },
        { .color = MColor::FromRGB(0xAC0000) },
        { .color = MColor::FromRGB(0xAC00AC) },
    } };
    comparisonGraph.color = MColor::FromRGB(0xAC0000);
    sonogramColors = { MColor::FromARGB(0), MColor::FromARGB(0x80000000), MColor::FromRGB(0x0000FF),
        MColor::FromRGB(0x00FF00), MColor::FromRGB(0xFF0000) };
}

void MAnalyzerSettings::Store(const MXMLDocument& document)
{
    for (const AnalyzerSetting* setting : AnalyzerSettings::general)
        setting->Store(document, *this);
    if (document.IsLoading())
        LoadOlderForms(document.GetElement(), *this);
    StorePrefilter(document.GetSubItem("Prefiltering"), *this);

    for (int kind = 0; kind < processorKindCount; ++kind) {
        const MXMLDocument graph = document.GetSubItem(Format("Processor{0}", kind));
        graph.Store("Enabled", graphs[kind].isEnabled, graphs[kind].isEnabled);
        graphs[kind].StoreLook(graph);
    }

    const MXMLDocument compared = document.GetSubItem("Comparison");
    StoreComparisonData(compared, comparison);
    comparisonGraph.StoreLook(compared);

    const MXMLDocument sonogram = document.GetSubItem("Sonogram");
    AnalyzerSettings::sonogramEnabled.Store(sonogram, *this);
    AnalyzerSettings::sonogramAlpha.Store(sonogram, *this);
    StoreColorMap(document.GetSubItem("Colors"), sonogramColors);
}

void MAnalyzerSettings::Clamp()
{
    ForEachSetting([this](const AnalyzerSetting& setting) { setting.Set(*this, setting.Get(*this)); });
}

bool MAnalyzerSettings::IsAnalyzed(MProcessorKind kind) const
{
    return (isEnabled && graphs[static_cast<int>(kind)].isEnabled)
        || (isSonogramEnabled && kind == MProcessorKind::Average);
}

double MAnalyzerSettings::GetSmoothingWidth() const
{
    const double points = RoundHalfUp(smoothness * displayPointCount);
    return points > 2 ? points : 1;
}
