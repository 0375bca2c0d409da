#include "dsp/analyzer/MAnalyzerSettings.h"

#include "dsp/analyzer/AnalyzerSettings.h"
#include "io/xml/MXMLDocument.h"
#include "tests/io/Support.h"

namespace {

MAnalyzerSettings Load(std::string_view text)
{
    MAnalyzerSettings settings;
    MXMLElement element = Parse(text);
    settings.Store(MXMLDocument::Load(element));
    return settings;
}

std::string Save(MAnalyzerSettings settings)
{
    MXMLElement element("Analyzer");
    settings.Store(MXMLDocument::Save(element));
    return Write(element);
}

} // namespace

TEST(AnalyzerSettings, AreStoredUnderTheirNames)
{
    EXPECT_THAT(Save({}),
        testing::StartsWith(R"(<Analyzer Alpha="0.5" AnalyzerChannelMode="Mix" Enabled="0" EnableWhenHidden="1" )"
                            R"(Pre="0" UseSideChain="0" WindowType="Hann">)"));

    MAnalyzerSettings settings;
    for (const AnalyzerSetting* setting : AnalyzerSettings::general)
        setting->SetPosition(settings, setting->GetPosition(settings) > 0.5 ? 0 : 1);
    settings.windowType = MSignalWindowType::Gauss;
    settings.prefilter.points[1].y = -12;
    settings.prefilterDepth = 0.25;
    settings.graphs[3] = { .isEnabled = true, .showsPeaks = true, .color = MColor::FromARGB(0x80FF0000) };
    settings.comparison[0] = 1;
    settings.isSonogramEnabled = true;
    settings.sonogramColors[4] = MColor::FromARGB(0x01020304);
    const std::string saved = Save(settings);
    for (const char* part : { R"(ViewType="2")", R"(FFTSizePow="18")", R"(Depth="0.25")", R"(y="-12")",
             R"(<Processor3 Color="FF000080" Enabled="1")", ">0000803F0000", R"(<Sonogram Alpha="1" Enabled="1")",
             R"(Color4="02030401")" })
        EXPECT_THAT(saved, testing::HasSubstr(part));
    EXPECT_EQ(Save(Load(saved)), saved);
}

TEST(AnalyzerSettings, TakeASizeWithMarksBetweenThousands)
{
    for (const char* typed : { "4096", "4 096", "4,096", "4.096" })
        EXPECT_EQ(AnalyzerSettings::fftSize.Parse(typed), 12) << typed;
    EXPECT_EQ(AnalyzerSettings::overlap.Parse("4.000"), 2) << "factors may be as small";
}

TEST(AnalyzerSettings, LoadOldAndDamagedDocuments)
{
    struct Case {
        const char* attributes;
        const AnalyzerSetting& setting;
        double value;
    };
    using namespace AnalyzerSettings;
    for (const Case& c : {
             Case{ "", alpha, 1 },
             { "", sonogramAlpha, 0.5 },
             { R"(FFTSizePow="10" FFTSize="8192")", fftSize, 13 },
             { R"(FFTSize="0")", fftSize, 10 },
             { R"(FFTSizePow="40")", fftSize, 18 },
             { R"(Overlap="-4")", overlap, 2 },
             { R"(OverlapPow="99")", overlap, 12 },
             { R"(AverageLength="1e9")", averageLength, 1 },
             { R"(WindowType="directsound")", windowType, 2 },
             { R"(WindowType="round")", windowType, 0 },
             { R"(ShowComparison="1")", comparisonEnabled, 1 },
         })
        EXPECT_EQ(c.setting.Get(Load(std::string("<a ") + c.attributes + "/>")), c.value) << c.attributes;

    for (const std::string& data : { std::string(8184, '3'), std::string(8192, 'F'), std::string(8192, '?') })
        EXPECT_EQ(Load("<a><Comparison>" + data + "</Comparison></a>").comparison, MSpectrum{}) << data[0];
}
