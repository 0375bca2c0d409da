#include "core/SharedRandom.h"
#include "io/xml/MXMLElement.h"
#include "tests/support/AllocationCounter.h"
#include "tests/support/PrintText.h"
#include "values/descriptions/TextCallbacks.h"
#include "values/parameters/CreateParameters.h"

#include <cmath>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

const char* const shapes[] = { "Linear", "Squared", "Logarithmic", "Free" };

MPluginParameter MakeReal(double minimum, double maximum, double value, MScale scale = MScale::Linear)
{
    MPluginParameter parameter;
    parameter.SetReal(minimum, maximum, value, scale);
    return parameter;
}

MPluginParameter WithText(MPluginParameter parameter, const MValueTextHandler& handler)
{
    parameter.textHandler = &handler;
    return parameter;
}

MPluginParameter WithFormat(MPluginParameter parameter, const char* format)
{
    parameter.displayFormat = format;
    return parameter;
}

MPluginParameter MakeInteger(int minimum, int maximum, int value)
{
    MPluginParameter parameter;
    parameter.SetInteger(minimum, maximum, value);
    return parameter;
}

MPluginParameter MakeEnumeration()
{
    MPluginParameter parameter;
    parameter.SetEnumeration(shapes, 1);
    return parameter;
}

MPluginParameter MakeSwitch()
{
    MPluginParameter parameter;
    parameter.SetSwitch(true);
    return parameter;
}

struct Listener : MParameterOwner, MAutomationHost {
    void OnParameterChange(int index) override { events.push_back("changed " + std::to_string(index)); }
    void NeedUpdate() override { events.push_back("update"); }
    void SendAutomationToHost(int index, double value) override
    {
        events.push_back("sent " + std::to_string(index) + " " + std::to_string(value));
    }

    std::vector<std::string> events;
};

} // namespace

// A host's calls for every parameter: set a position, read it back, show it, type what was shown, store it.
TEST(MPluginParameter, IsDrivenByPositionsAndTexts)
{
    struct Case {
        MPluginParameter parameter;
        double set;
        double position;
        const char* text;
        const char* stored;
    };
    for (const Case& c : {
             Case{ MakeReal(20, 20000, 10010, MScale::Square), 0.5, 0.5, "5015.000000", "5015" },
             Case{ MakeReal(0, 1, 0, MScale::FourthPower), 0.5, 0.5, "0.062500", "0.0625" },
             Case{ WithFormat(MakeReal(-24, 24, 0), "{+0.2} dB"), 0.625, 0.625, "+6.00 dB", "6" },
             Case{ WithText(MakeReal(0, 1, 1), PercentTextCallback), 0.25, 0.25, "25.0%", "0.25" },
             Case{ WithText(MakeReal(std::log10(20), std::log10(20000), 2), LogFrequencyTextCallback), 1, 1, "20.0 kHz",
                 "4.30102999566" },
             Case{ MakeInteger(0, 10, 0), 0.55, 0.6, "6", "6" },
             Case{ MakeInteger(0, 10, 0), 0.54, 0.5, "5", "5" },
             Case{ MakeEnumeration(), 0.2, 0, "Linear", "Linear" },
             Case{ MakeEnumeration(), 0.4, 1 / 3.0, "Squared", "Squared" },
             Case{ MakeEnumeration(), 1, 1, "Free", "Free" },
             Case{ MakeSwitch(), 0.49, 0, "Off", "0" },
             Case{ MakeSwitch(), 0.5, 1, "On", "1" },
         }) {
        MPluginParameter parameter = c.parameter;
        EXPECT_EQ(parameter.GetValueTextAt(c.set), c.text);
        parameter.SetPosition(c.set);
        EXPECT_DOUBLE_EQ(parameter.GetPosition(), c.position) << c.text;
        EXPECT_EQ(parameter.GetValueText(), c.text);

        MPluginParameter fresh = c.parameter;
        const double before = fresh.GetPosition();
        EXPECT_NEAR(fresh.ParseText(c.text).value_or(-1), c.position, 1e-6) << c.text;
        EXPECT_EQ(fresh.GetPosition(), before) << "hosts ask what texts mean while sound runs";
        EXPECT_EQ(fresh.ParseText("nonsense"), std::nullopt);

        MXMLElement element;
        parameter.Save(element);
        EXPECT_EQ(element.GetAttributes()[0].value, c.stored);
        fresh.Load(element);
        EXPECT_NEAR(fresh.GetPosition(), c.position, 1e-11) << c.text;
        fresh.Load(MXMLElement());
        EXPECT_EQ(fresh.GetPosition(), fresh.GetDefaultPosition()) << "nothing stored gives the default";
    }
}

TEST(MPluginParameter, ReportsItsDefaultAsThePositionThatSetsIt)
{
    EXPECT_NEAR(MakeReal(20, 20000, 10010, MScale::Square).GetDefaultPosition(), 0.70711, 1e-5);
}

TEST(MPluginParameter, LoadsWhatOthersStored)
{
    MXMLElement element;
    element.SetAttribute("parameterGain", "1e9");
    element.SetAttribute("parameterShape", "7");
    element.SetAttribute("parameterCount", "12abc");

    MPluginParameter gain = MakeReal(-24, 24, 0);
    gain.identifier = "Gain 3";
    gain.Load(element, true);
    EXPECT_EQ(gain.real.value, 24) << "another band's gain, and far too much of it";

    MPluginParameter shape = MakeEnumeration();
    shape.identifier = "Shape";
    shape.Load(element);
    EXPECT_EQ(shape.enumeration.value, 3) << "older documents hold numbers";
    EXPECT_FALSE(shape.enumeration.isLoadedByName);
    element.SetAttribute("parameterShapeEnum", "SQUARED");
    shape.Load(element);
    EXPECT_EQ(shape.enumeration.value, 1);
    EXPECT_TRUE(shape.enumeration.isLoadedByName);

    MPluginParameter count = MakeInteger(0, 100, 5);
    count.identifier = "Count";
    count.Load(element);
    EXPECT_EQ(count.integer.value, 12);
}

TEST(MPluginParameter, IsRandomised)
{
    SharedRandom::Seed(1);
    MPluginParameter kept = MakeReal(0, 10, 5);
    kept.randomizable = false;
    MPluginParameter whole = MakeReal(0, 10, 5);
    whole.wholeNumbers = true;
    MPluginParameter near = MakeReal(0, 1, 0.5, MScale::Square);
    MPluginParameter item = MakeEnumeration();
    MPluginParameter toggle = MakeSwitch();

    int seen[4] = {};
    for (int round = 0; round < 200; ++round) {
        kept.Randomize(1);
        EXPECT_EQ(kept.real.value, 5);
        whole.Randomize(1);
        EXPECT_EQ(whole.real.value, std::floor(whole.real.value));
        const double before = near.GetPosition();
        near.Randomize(0.1);
        EXPECT_LE(std::abs(near.GetPosition() - before), 0.1 + 1e-12);
        item.Randomize(1);
        ++seen[item.enumeration.value];
        toggle.Randomize(0.4);
        EXPECT_TRUE(toggle.toggle.value) << "too little for a switch";
    }
    EXPECT_THAT(seen, testing::Each(testing::Gt(25)));
    kept.Randomize(1, true);
    EXPECT_NE(kept.real.value, 5);
}

TEST(ParameterBase, TellsWhoHasToKnow)
{
    MPluginParameter record = MakeReal(0, 1, 0);
    record.name = "Depth";
    record.category = "Global";
    Listener listener;
    ParameterBase parameter(record, 4, listener, "Mix");
    parameter.plugin = &listener;
    parameter.firstIndex = 10;
    parameter.idPrefix = "Effect";
    EXPECT_EQ(parameter.GetID(0), "Effect - Global - Mix - Depth");

    parameter.SetValue(0, 0.5, true);
    EXPECT_EQ(record.real.value, 0.5);
    EXPECT_THAT(listener.events, ElementsAre());
    parameter.SetValue(0, std::nan(""));
    EXPECT_EQ(record.real.value, 0.5);
    EXPECT_THAT(listener.events, ElementsAre());

    parameter.SetValue(0, 7);
    EXPECT_EQ(record.real.value, 1);
    EXPECT_THAT(listener.events, ElementsAre("changed 4", "update"));

    listener.events.clear();
    parameter.SendAllAutomation();
    EXPECT_THAT(listener.events, ElementsAre("sent 10 1.000000"));
}

TEST(ParameterBase, IsReadAndSetWithoutTakingMemory)
{
    struct Effect : MParameterOwner {
        void OnParameterChange(int) override { }
        void NeedUpdate() override { }
    } effect;
    MPluginParameter record = WithText(MakeReal(20, 20000, 20, MScale::Square), FrequencyTextCallback);
    ParameterBase parameter(record, 0, effect);
    const long before = CountAllocations();
    parameter.SetValue(0, 0.5);
    const double value = parameter.GetValue(0);
    EXPECT_EQ(CountAllocations(), before);
    EXPECT_DOUBLE_EQ(value, 0.5);
}

TEST(CreateParameters, ShowsHostsWhatTheyMayAutomate)
{
    MShared<bool> isOn;
    MPluginParameter table[6];
    table[0] = MakeReal(0, 1, 0);
    table[0].name = "Hidden from hosts";
    table[0].automatable = false;
    table[1].kind = MPluginParameter::Kind::Group;
    table[1].name = "Filters";
    table[2] = MakeReal(0, 1, 0);
    table[2].name = "Slope";
    table[3].kind = MPluginParameter::Kind::Group;
    table[3].name = "Detector";
    table[3].group.value = &isOn;
    table[4] = MakeInteger(0, 4, 0);
    table[4].name = "Order";
    table[5] = MakeSwitch();
    table[5].name = "Mono";
    table[5].endsGroup = true;

    Listener listener;
    const auto parameters = CreateParameters(table, listener);
    std::vector<std::string> names;
    for (const auto& parameter : parameters)
        names.push_back(testing::PrintToString(parameter->GetID(0)));
    EXPECT_THAT(
        names, ElementsAre("\"Filters - Slope\"", "\"Detector - Detector\"", "\"Detector - Order\"", "\"Mono\""));

    parameters[1]->SetValue(0, 1);
    EXPECT_TRUE(isOn);
    EXPECT_EQ(listener.events[0], "changed 3") << "the effect counts all records of its table";
}
