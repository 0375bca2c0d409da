/*
 * Runs many kinds of values through the ways a number goes in and out: position, shown text, typed
 * text and stored attribute. One table holds the expected results, and further objects are filled
 * from what the first one gave, so a loss on the way shows as a different text. The table runs
 * once in the usual locale and once under a decimal comma. The other tests cover typing, limits,
 * unusual formats, steps and definitions.
 */
#include "io/xml/MXMLElement.h"
#include "tests/support/PrintText.h"
#include "values/MValue2Pow.h"
#include "values/MValueEnum.h"
#include "values/MValueFrequency.h"
#include "values/MValueList.h"
#include "values/MValueScalePower.h"
#include "values/MValueStepDouble.h"
#include "values/NamedValues.h"
#include "values/descriptions/FolderNames.h"
#include "values/descriptions/ThreadPriorityNames.h"

#include <climits>
#include <clocale>
#include <functional>
#include <gtest/gtest.h>

namespace {

// Hosts may set a locale that writes numbers with a comma.
class DecimalComma {
public:
    // Tries several names, because platforms call their locales differently. An unknown name
    // leaves the locale as it is, so the loop may go on after a success.
    DecimalComma()
    {
        for (const char* name : { "de_DE.UTF-8", "de_DE", "German_Germany.1252", "cs_CZ.UTF-8", "fr_FR.UTF-8" })
            if (std::setlocale(LC_ALL, name) && *std::localeconv()->decimal_point == ',')
                isSet = true;
    }
    // The locale belongs to the whole process, so without this the later tests would run with the
    // comma too. "C" is what a program starts with.
    ~DecimalComma() { std::setlocale(LC_ALL, "C"); }

    bool isSet = false;
};

const char* const speeds[] = { "Off", "Low", "High" };

// Wraps the constructor arguments in a function, since a case needs three equal but separate
// objects. The arguments are copied into it; a span still points to its array, which has to live
// on, as speeds does.
template <typename Value, typename... Arguments>
std::function<std::unique_ptr<MValue>()> Make(Arguments... arguments)
{
    return [=] { return std::make_unique<Value>(arguments...); };
}

std::unique_ptr<MValue> MakeGain()
{
    auto gain = std::make_unique<MValueGain>(0.0, -24, 24);
    gain->format = "{+0.2} dB";
    return gain;
}

std::unique_ptr<MValue> MakeOverlap()
{
    // The value is the exponent: position 0.25 of 0 to 12 is 3, shown as 2^3 = 8.
    auto overlap = std::make_unique<MValue2Pow>(2, 0, 12);
    overlap->format = "{0}x";
    return overlap;
}

void ShowParseAndStoreEveryKind()
{
    struct Case {
        std::function<std::unique_ptr<MValue>()> make;
        double position;
        const char* text;
        const char* stored;
    };
    // The degree sign isn't ASCII, so this text is made from UTF-16 and checked after the table,
    // whose texts are plain characters.
    const MString degrees = MString(u"90\u00B0 (25.0%)");
    // Positions run through the scale of the kind. A frequency has its geometric middle at sqrt(20
    // * 20000) = 632.46, where the linear kind gives 20 + 0.6 * 19980 = 12008. Whole numbers are
    // rounded: 0.123 of -100 to 100 is -75.4, so -75. The stored number can keep digits that the
    // text drops.
    for (const Case& c : {
             Case{ Make<MValueNumber<double>>(), 0.125, "12.5000", "12.5" },
             Case{ Make<MValueNumber<float>>(), 0.125, "12.5000", "12.500000" },
             Case{ Make<MValueNumber<int>>(0, -100, 100), 0.123, "-75", "-75" },
             Case{ Make<MValueNumber<short>>(), 0.506, "51", "51" },
             Case{ Make<MValueNumber<long long>>(0LL, 0LL, 10000000000LL), 0.5, "5000000000", "5000000000" },
             Case{ Make<MValuePercents>(), 0.005, "0.50%", "0.005" },
             Case{ Make<MValuePercentsF>(), 0.25, "25.0%", "0.250000" },
             Case{ Make<MValueVolume>(), 0.5, "-6.02 dB", "0.5" },
             Case{ Make<MValueVolume>(), 0, "silence", "0" },
             Case{ Make<MValueVolumeSqr>(), 0.5, "-12.0 dB", "0.5" },
             Case{ MakeGain, 0.75, "+12.00 dB", "12" },
             Case{ MakeGain, 0.25, "-12.00 dB", "-12" },
             Case{ Make<MValuePitch>(), 1, "+4.00", "4" },
             Case{ Make<MValueFrequency>(), 0.5, "632 Hz", "632.455532034" },
             Case{ Make<MValueFrequency>(), 1, "20.0 kHz", "20000" },
             Case{ Make<MValueFrequencyLinear>(), 0.6, "12.0 kHz", "12008" },
             Case{ Make<MValueFrequencyLog>(), 0, "20.0 Hz", "1.30102999566" },
             Case{ Make<MValuePan>(), 0.355, "29% left", "-0.29" },
             Case{ Make<MValuePan>(), 0.645, "29% right", "0.29" },
             Case{ Make<MValuePan>(), 0.5, "center", "0" },
             Case{ Make<MValueTimeMS>(), 0.0005, "0.50 ms", "0.0005" },
             Case{ Make<MValueTimeMS>(), 0.25, "250 ms", "0.25" },
             Case{ Make<MValueSignalGeneratorShape>(), 0.35, "75% Sine, 25% Harmonics", "5.25" },
             Case{ Make<MValueSignalGeneratorShape>(), 1, "Mess", "15" },
             Case{ Make<MValueMIDINote>(), 61 / 127.0, "C#5", "61" },
             Case{ Make<MValue2Pow>(0, 0, 20), 0.5, "1024", "10" },
             Case{ MakeOverlap, 0.25, "8x", "3" },
             Case{ Make<MValueStepDouble>(), 0.12344, "12.3400", "12.34" },
             Case{ Make<MValueStepPercents>(), 0.374, "37.0%", "0.37" },
             Case{ Make<MValueNumber<double>>(0.0, 0.0, 1.0, &QTextCallback), 0.0625, "10.03", "0.0625" },
             Case{ Make<MValueNumber<double>>(0.0, 0.0, 1.0, &TimeOrAutoTextHandler), 0, "Auto", "0" },
             Case{ Make<MValueList>(0, std::span(speeds)), 0.76, "High", "High" },
             Case{ Make<MValueEnum<MThreadPriority>>(), 4 / 6.0, "High", "High" },
             Case{ [] { return std::make_unique<MValueScaleSqr>(std::make_unique<MValuePercents>()); }, 0.5, "25.0%",
                 "0.25" },
         }) {
        const auto value = c.make();
        value->id = "setting";
        // The position isn't set yet: its text can be asked for without moving the value.
        EXPECT_EQ(value->GetTextAt(c.position), c.text);
        value->SetNormalized(c.position);
        EXPECT_EQ(value->GetText(), c.text);

        // Only texts are compared, since the shown text is rounded: "632 Hz" gives 632 and not
        // 632.4555.
        const auto typed = c.make();
        typed->SetText(c.text);
        EXPECT_EQ(typed->GetText(), c.text) << "typed as it was shown";

        MXMLElement element;
        const auto stored = c.make();
        value->Save(element);
        EXPECT_EQ(element.GetAttributes()[0].value, c.stored) << c.text;
        // The element is new for each case, so its first attribute is the one just saved. Taking
        // over the name lets Load look where Save wrote.
        stored->id = element.GetAttributes()[0].name;
        stored->Load(element);
        EXPECT_EQ(stored->GetText(), c.text) << "loaded as it was saved";
    }

    MValueDegreesFrom01 quarter(0.25);
    EXPECT_EQ(quarter.GetText(), degrees);
    // Moved away first, so that the text has to bring back 90 / 360 = 0.25.
    quarter.SetValue(0);
    quarter.SetText(degrees);
    EXPECT_EQ(quarter.GetValue(), 0.25);
}

} // namespace

TEST(MValue, ShowsParsesAndStoresEveryKind)
{
    ShowParseAndStoreEveryKind();
}

TEST(MValue, ShowsParsesAndStoresEveryKindUnderADecimalComma)
{
    const DecimalComma comma;
    if (!comma.isSet)
        GTEST_SKIP() << "this machine has no locale with a decimal comma";
    ShowParseAndStoreEveryKind();
}

TEST(MValue, UnderstandsWhatUsersType)
{
    struct Case {
        const char* why;
        std::function<std::unique_ptr<MValue>()> make;
        const char* typed;
        const char* text;
    };
    // A text without a usable number leaves the value as it was constructed. 1000 gives 512, as
    // 2^9 is the largest power not above it. 9007199254740993 is 2^53 + 1, which a double can't
    // hold, so it shows that the digits don't pass through one.
    for (const Case& c : {
             Case{ "a number alone has the shown unit", Make<MValueVolume>(), "-20", "-20.0 dB" },
             Case{ "thousands of hertz", Make<MValueFrequency>(), "2 kHz", "2000 Hz" },
             Case{ "thousands of hertz in short", Make<MValueFrequencyLog>(), "2.5k", "2500 Hz" },
             Case{ "no logarithm: nothing changes", Make<MValueFrequencyLog>(), "-5", "100 Hz" },
             Case{ "no number: nothing changes", Make<MValueVolume>(0.5), "loud", "-6.02 dB" },
             Case{ "a decimal comma", Make<MValueFrequency>(), "1,5k", "1500 Hz" },
             Case{ "so short a time isn't Auto", Make<MValueNumber<double>>(0.0, 0.0, 1.0, &TimeOrAutoTextHandler),
                 "0.000 ms", "0.000 ms" },
             Case{ "too much is the maximum", Make<MValuePercents>(), "1e99", "100.0%" },
             Case{ "too much for the type is the maximum", Make<MValueNumber<int>>(), "99999999999", "100" },
             Case{ "the largest power below", Make<MValue2Pow>(0, 0, 20), "1000", "512" },
             Case{ "a note as a number", Make<MValueMIDINote>(), "69", "A5" },
             Case{ "a Q above the sharpest", Make<MValueNumber<double>>(1.0, 0.0, 1.0, &QTextCallback), "25", "20.00" },
             Case{ "all digits of 64 bits", Make<MValueNumber<long long>>(0LL, 0LL, LLONG_MAX), "9007199254740993",
                 "9007199254740993" },
             Case{ "a folder by its name", Make<MValueEnum<MFile::Folder>>(), "UserDesktop", "userdesktop" },
             Case{ "names in any case", Make<MValueList>(0, std::span(speeds)), "LOW", "Low" },
             Case{ "no such name in a list: nothing changes", Make<MValueList>(2, std::span(speeds)), "no", "High" },
         }) {
        const auto value = c.make();
        value->SetText(c.typed);
        EXPECT_EQ(value->GetText(), c.text) << c.why;
    }
}

TEST(MValue, StaysInItsRange)
{
    double field = 1.5;
    MValueNumber<double> number(&field, 0, 1);
    EXPECT_EQ(field, 1) << "the field of the owner is corrected in place";
    EXPECT_EQ(number.defaultValue, 1);
    EXPECT_FALSE(number.SetValue(std::nan("")));
    field = 7; // somebody else's change
    number.Validate();
    EXPECT_EQ(field, 1);

    double shape = 5;
    const MValueSignalGeneratorShape generator(&shape);
    // Written past the value, so no setter can refuse it, and the text has to cope with NaN.
    shape = std::nan("");
    EXPECT_EQ(generator.GetText(), "Exponencial");

    MXMLElement element;
    // -3 is limited to 0 and not refused. Without an id the attribute is called value.
    element.SetAttribute("value", "-3");
    number.Load(element);
    EXPECT_EQ(field, 0);
    number.Load(MXMLElement());
    EXPECT_EQ(field, 1) << "nothing stored gives the default";

    MValueList list(7, speeds);
    EXPECT_EQ(list.GetIndex(), 2);
    // 12 is limited to 2, the index it already has, so nothing changes; -1 becomes 0, which is a
    // change.
    EXPECT_FALSE(list.SetItemIndex(12));
    EXPECT_TRUE(list.SetItemIndex(-1));
    EXPECT_EQ(list.GetIndex(), 0);
    EXPECT_EQ(MValueList(3, MStringList()).GetText(), "");
}

TEST(MValue, FollowsUnusualFormatsAndRanges)
{
    // The format serves reading as well as writing: it asks for hexadecimal digits after #, so 1a
    // is 26, and the filter for typing has to let such letters through.
    MValueNumber<int> byte(0, 0, 255);
    byte.format = "#{0x;02}";
    EXPECT_TRUE(byte.SetText("#1a"));
    EXPECT_FALSE(byte.SetText("-"));
    EXPECT_EQ(byte.GetValue(), 26);
    EXPECT_TRUE(byte.GetCharFilter().Accept(u'a'));

    MValue2Pow power(10, 0, 20);
    power.format = "";
    EXPECT_EQ(power.GetText(), "1024");

    // The width of this range, 2^64 - 1, doesn't fit into a signed 64-bit number, and LLONG_MAX
    // isn't exact as a double. The end must still be met exactly.
    MValueNumber<long long> widest(0LL, LLONG_MIN, LLONG_MAX);
    widest.SetNormalized(1);
    EXPECT_FALSE(widest.Step(1) || widest.Increment(1000, 4));
    EXPECT_EQ(widest.GetValue(), LLONG_MAX);
    EXPECT_GT(widest.GetItemCount(), 0);
    EXPECT_EQ(MValueFrequency(0.0, 0, 100).GetNormalized(), 0) << "0 Hz has no logarithm";
}

TEST(MValue, MovesInSteps)
{
    MValueNumber<double> number(0.0, 0, 10);
    number.step = 0.1;
    number.maximalIncrement = 0.5;
    // 0.1 doubled twice is 0.4; doubled three times it would be 0.8, which the limit cuts to 0.5,
    // so the value ends at 0.9.
    EXPECT_TRUE(number.Increment(1, 2));
    EXPECT_DOUBLE_EQ(number.GetValue(), 0.4);
    number.Increment(1, 3); // 0.8 is more than the largest increment
    EXPECT_DOUBLE_EQ(number.GetValue(), 0.9);

    MValueNumber<int> whole;
    // The results fit one step for five counts: 7 counts give 1, 15 give 3 and 10 give 2.
    whole.Step(7);
    EXPECT_EQ(whole.GetValue(), 1) << "whole numbers take one step for few counts";
    whole.Step(8);
    EXPECT_EQ(whole.GetValue(), 3);
    whole.Step(-5);
    EXPECT_EQ(whole.GetValue(), 2);

    MValueFrequency frequency(20);
    frequency.Step(500);
    EXPECT_DOUBLE_EQ(frequency.GetValue(), 632.4555320336759) << "half of the steps is half of the octaves";

    MValuePercents part(0.25);
    // The scale works on part itself. The control stands at sqrt(0.25) = 0.5, ten steps of a
    // thousandth bring it to 0.51, and 0.51 squared is 0.2601.
    MValueScaleSqr scale(part);
    scale.Step(10);
    EXPECT_DOUBLE_EQ(part.GetValue(), 0.2601) << "steps are even along the way of the control";
}

TEST(MValue, ReadsItsDefinition)
{
    MXMLElement element;
    for (const MAttribute& attribute : { MAttribute{ "id", "speed" }, { "min", "-5" }, { "max", "50" },
             { "value", "20" }, { "inc", "25" }, { "format", "{0} km/h" } })
        element.SetAttribute(attribute.name, attribute.value);
    MValueNumber<int> number;
    number.LoadDefinition(element);
    EXPECT_EQ(number.id, "speed");
    EXPECT_EQ(number.GetText(), "20 km/h");
    EXPECT_EQ(number.defaultValue, 20) << "the value is the default when none is given";
    EXPECT_EQ(number.minimum, -5);
    EXPECT_EQ(number.maximalIncrement, 25) << "never below the step";

    // Now that the element has a default of its own, the value is no longer used for it, so the
    // two differ.
    element.SetAttribute("default", "2");
    number.LoadDefinition(element);
    EXPECT_EQ(number.GetValue(), 20);
    EXPECT_EQ(number.defaultValue, 2);

    MXMLElement priority;
    priority.SetAttribute("value", "LOWEST");
    MValueEnum<MThreadPriority> choice;
    choice.LoadDefinition(priority);
    EXPECT_EQ(choice.GetValue(), MThreadPriority::Lowest);
    EXPECT_EQ(choice.defaultItem, 1);
}
