/*
 * Checks how a band is written to XML, read back and shown as text. One Store method serves both
 * directions, depending on whether it gets a document that loads or one that saves. The tests
 * cover the default output, a round trip for each setting, values out of range or undefined, and
 * documents that are written differently from the program's own.
 */
#include "engine/BandSettings.h"
#include "io/xml/MXMLDocument.h"
#include "tests/io/Support.h"

// The element is a named variable because the document refers to it while the band reads its
// values.
static BandPoint Load(std::string_view text)
{
    MXMLElement element = Parse(text);
    BandPoint band;
    band.Store(MXMLDocument::Load(element));
    return band;
}

TEST(BandPoint, WritesOnlyWhatDiffersFromTheDefaults)
{
    BandPoint band;
    MXMLElement element("point");
    band.Store(MXMLDocument::Save(element));
    // Drops the child elements so that the comparison is about the attributes alone.
    element.ClearSubItems();
    // The width and the shape appear although they have their defaults, because leaving them out
    // means something else to a reader: a missing q gives the widest band and a missing shape
    // gives Linear.
    EXPECT_EQ(Write(element),
        "<point Dynamics.Mode=\"Filtered compensated\" Dynamics.Shape=\"Squared\" q=\"0.707107\" type=\"Peak\" x=\"3\" "
        "y=\"0\"/>");
}

// Also fails when two entries of the table share a field or a stored name.
TEST(BandPoint, KeepsEachSettingApartThroughADocument)
{
    for (const BandSetting* changed : BandSettings::all) {
        BandPoint band;
        // Moves the setting to the end farther from its default, so the change is far larger than
        // the tolerance. The tolerance itself allows for numbers that are stored with few digits.
        changed->SetPosition(band, changed->GetPosition(band) < 0.5 ? 1 : 0);
        MXMLElement element("point");
        band.Store(MXMLDocument::Save(element));
        const BandPoint loaded = Load(Write(element));
        // Besides the changed setting, all others must still have their defaults. A field or
        // stored name used twice would make a second setting move along, or lose the change.
        for (const BandSetting* setting : BandSettings::all)
            EXPECT_NEAR(setting->Get(loaded), setting == changed ? changed->Get(band) : setting->defaultValue, 1e-6)
                << setting->storedName << " after a change of " << changed->storedName;
    }
}

TEST(BandPoint, StaysInItsRangesWhateverIsLoaded)
{
    // Values beyond the range end at its limits. The tiny q stands for a very wide band, so it
    // gives the greatest width, 1.
    const BandPoint high = Load(R"(<point x="9" y="40" q="0.001" type="LowPass" Order="99" Harmonics.Depth="7"
        Harmonics.MaxCount="1000" Harmonics.Semitones="1e9" Dynamics.Depth="90"
        Dynamics.Attack="60" Dynamics.Release="60" Dynamics.Threshold="2"
        Dynamics.LinkChannels="3" Dynamics.HighPass="9" Dynamics.HighPassQ="2"/>)");
    EXPECT_EQ(high.frequency, BandPoint::highestFrequency);
    EXPECT_EQ(high.gain, 24);
    EXPECT_EQ(high.width, 1);
    EXPECT_EQ(high.order, BandPoint::maximalOrder);
    EXPECT_EQ(high.harmonics.depth, 1);
    EXPECT_EQ(high.harmonics.maximalCount, 16);
    EXPECT_EQ(high.harmonics.semitones, 48);
    EXPECT_EQ(high.dynamics.depth, 24);
    EXPECT_EQ(high.dynamics.attack, 1);
    EXPECT_EQ(high.dynamics.release, 10);
    EXPECT_EQ(high.dynamics.threshold, 1);
    EXPECT_EQ(high.dynamics.linkChannels, 1);
    EXPECT_EQ(high.dynamics.filters.highPass, BandPoint::highestFrequency);
    EXPECT_EQ(high.dynamics.filters.highPassWidth, 1);

    // NaN has no nearest limit, so each setting falls back to its default. The frequency is a
    // decimal logarithm: 3 means 1000 Hz.
    const BandPoint undefined
        = Load(R"(<point x="nan" y="nan" q="nan" Order="nan" Dynamics.Threshold="nan" Dynamics.LinkChannels="nan"
        Dynamics.LowPass="nan"/>)");
    EXPECT_EQ(undefined.frequency, 3);
    EXPECT_EQ(undefined.gain, 0);
    EXPECT_EQ(undefined.width, BandPoint::defaultWidth);
    EXPECT_EQ(undefined.order, 5);
    EXPECT_EQ(undefined.dynamics.threshold, 0);
    EXPECT_EQ(undefined.dynamics.linkChannels, 1);
    EXPECT_EQ(undefined.dynamics.filters.lowPass, BandPoint::highestFrequency);
}

TEST(BandPoint, ReadsDocumentsOfOthers)
{
    // The type is accepted in lower case, and a harmonic can be switched off by an attribute or by
    // a child element with a value. Item6 has no value and stays on, so just 3 and 5 are off.
    const BandPoint band
        = Load(R"(<point type="lowpass"><Harmonics Item3="0"><Item5 value="0"/><Item6/></Harmonics></point>)");
    EXPECT_EQ(band.type, ValtrixProcessorFilters::FilterType::LowPass);
    EXPECT_EQ(band.width, 1) << "a missing Q is the widest";
    EXPECT_EQ(band.dynamics.shape, MDynamicBandEqShape::Linear);
    EXPECT_EQ(std::count(band.harmonics.areOn.begin(), band.harmonics.areOn.end(), false), 2);
    EXPECT_FALSE(band.harmonics.areOn[3] || band.harmonics.areOn[5]);
    EXPECT_EQ(band.dynamics.gainShape.curve.points.size(), 2u);
}

TEST(BandPoint, ShowsTypeAndOrderAsUsersKnowThem)
{
    EXPECT_EQ(BandSettings::type.GetText(2), "Band-shelf B");
    EXPECT_EQ(BandSettings::order.GetText(1), "24 dB/oct");
    // The maximum is itself an item, hence the inclusive end of the loop.
    for (const MSetting* setting : { &BandSettings::type, &BandSettings::order })
        for (int item = 0; item <= setting->GetRange().maximum; ++item)
            EXPECT_EQ(setting->Parse(setting->GetText(item)), item);
}
