/*
 * Checks the records behind the parameters of a plug-in and the objects that show them to a host.
 * A record holds its value in the units of its setting, while hosts see a position from 0 to 1;
 * the scale of the setting leads from one to the other. ParameterBase tells an owner about changes
 * and sends automation to a host. The listener plays both and writes the calls down in order, so a
 * test can check who hears what.
 */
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

const MEnumNames& GetShapes()
{
    // Static, as the reference that is returned has to outlive the call.
    static constexpr const char* names[] = { "Linear", "Squared", "Logarithmic", "Free" };
    static constexpr MEnumNames shapes = { names };
    return shapes;
}

using Kind = MSetting::Kind;
constexpr MSetting part = {};
constexpr MSetting gain = { .storedName = "Gain 3", .range = { -24, 24 }, .format = "{+0.2} dB" };
constexpr MSetting shape = { .storedName = "Shape", .kind = Kind::Enumeration, .defaultValue = 1, .items = GetShapes };
constexpr MSetting toggle = { .kind = Kind::Switch, .defaultValue = 1 };
// Position 0.5 is 20 + 19980 * 0.5^2 = 5015. The default lies halfway in value, so its position is
// sqrt(0.5) = 0.70711.
constexpr MSetting squared = { .range = { 20, 20000, MScale::Square }, .defaultValue = 10010 };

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
        MSetting setting;
        double set;
        double position;
        const char* text;
        const char* stored;
    };
    // Whole numbers are rounded: 0.55 * 10 gives 6, which reads back as 0.6. Items share the way
    // in equal parts instead: with four, 0.2 * 4 = 0.8 is still item 0, and 0.4 * 4 = 1.6 is item
    // 1, which reads back as 1 / 3. A switch turns at 0.5.
    for (const Case& c : {
             Case{ squared, 0.5, 0.5, "5015.000000", "5015" },
             Case{ { .range = { 0, 1, MScale::FourthPower } }, 0.5, 0.5, "0.062500", "0.0625" },
             Case{ gain, 0.625, 0.625, "+6.00 dB", "6" },
             Case{ { .defaultValue = 1, .text = &PercentTextCallback }, 0.25, 0.25, "25.0%", "0.25" },
             Case{ { .range = { std::log10(20), std::log10(20000) },
                     .defaultValue = 2,
                     .text = &LogFrequencyTextCallback },
                 1, 1, "20.0 kHz", "4.30102999566" },
             Case{ { .kind = Kind::Integer, .range = { 0, 10 } }, 0.55, 0.6, "6", "6" },
             Case{ { .kind = Kind::Integer, .range = { 0, 10 } }, 0.54, 0.5, "5", "5" },
             Case{ shape, 0.2, 0, "Linear", "Linear" },
             Case{ shape, 0.4, 1 / 3.0, "Squared", "Squared" },
             Case{ shape, 1, 1, "Free", "Free" },
             Case{ toggle, 0.49, 0, "Off", "0" },
             Case{ toggle, 0.5, 1, "On", "1" },
         }) {
        MPluginParameter parameter(c.setting);
        EXPECT_EQ(parameter.GetValueTextAt(c.set), c.text);
        parameter.SetPosition(c.set);
        EXPECT_DOUBLE_EQ(parameter.GetPosition(), c.position) << c.text;
        EXPECT_EQ(parameter.GetValueText(), c.text);

        MPluginParameter fresh(c.setting);
        const double before = fresh.GetPosition();
        // -1 is near no position, so a text that isn't understood fails here. The tolerance covers
        // digits that the text rounds away.
        EXPECT_NEAR(fresh.ParseText(c.text).value_or(-1), c.position, 1e-6) << c.text;
        EXPECT_EQ(fresh.GetPosition(), before) << "hosts ask what texts mean while sound runs";
        EXPECT_EQ(fresh.ParseText("nonsense"), std::nullopt);

        MXMLElement element;
        parameter.Save(element);
        EXPECT_EQ(element.GetAttributes()[0].value, c.stored);
        fresh.Load(element);
        EXPECT_NEAR(fresh.GetPosition(), c.position, 1e-11) << c.text;
        // By now fresh holds the loaded value, so the default has to come from Load.
        fresh.Load(MXMLElement());
        EXPECT_EQ(fresh.GetPosition(), fresh.GetDefaultPosition()) << "nothing stored gives the default";
    }
}

TEST(MPluginParameter, ReportsItsDefaultAsThePositionThatSetsIt)
{
    EXPECT_NEAR(MPluginParameter(squared).GetDefaultPosition(), 0.70711, 1e-5);
}

TEST(MPluginParameter, LoadsWhatOthersStored)
{
    MXMLElement element;
    element.SetAttribute("parameterGain", "1e9");
    element.SetAttribute("parameterShape", "7");
    element.SetAttribute("parameterCount", "12abc");

    MPluginParameter loud(gain);
    // true lets "Gain 3" take the value stored as parameterGain; 1e9 is then limited to 24.
    loud.Load(element, true);
    EXPECT_EQ(loud.value, 24) << "another band's gain, and far too much of it";

    MPluginParameter item(shape);
    item.Load(element);
    EXPECT_EQ(item.value, 3) << "older documents hold numbers";
    // Both attributes are there from here on, and the name wins over the number, in any letter
    // case.
    element.SetAttribute("parameterShapeEnum", "SQUARED");
    item.Load(element);
    EXPECT_EQ(item.value, 1);

    constexpr MSetting hundred
        = { .storedName = "Count", .kind = Kind::Integer, .range = { 0, 100 }, .defaultValue = 5 };
    MPluginParameter count(hundred);
    // Takes the digits at the start and drops the rest: "12abc" is 12.
    count.Load(element);
    EXPECT_EQ(count.value, 12);
}

TEST(MPluginParameter, IsRandomised)
{
    // With a fixed seed the test doesn't depend on the luck of a single run.
    SharedRandom::Seed(1);
    constexpr MSetting ten = { .range = { 0, 10 }, .defaultValue = 5 };
    MPluginParameter kept(ten), whole(ten), near(squared), item(shape), button(toggle);
    kept.randomizable = false;
    whole.wholeNumbers = true;

    int seen[4] = {};
    double farthest = 0;
    for (int round = 0; round < 200; ++round) {
        kept.Randomize(1);
        EXPECT_EQ(kept.value, 5);
        whole.Randomize(1);
        EXPECT_EQ(whole.value, std::floor(whole.value));
        const double before = near.GetPosition();
        near.Randomize(0.1);
        // The strength limits the way in positions, not in units of the value; the tiny extra is
        // for rounding through the scale.
        EXPECT_LE(std::abs(near.GetPosition() - before), 0.1 + 1e-12);
        item.Randomize(1);
        ++seen[static_cast<int>(item.value)];
        // Back to the first item, so that the item reached is also the distance moved: half of
        // four is at most 2.
        item.value = 0;
        item.Randomize(0.5);
        farthest = std::max<double>(farthest, item.value);
        button.Randomize(0.4);
        EXPECT_EQ(button.value, 1) << "too little for a switch";
    }
    // 200 rounds give each item about 50, so more than 25 leaves room for chance.
    EXPECT_THAT(seen, testing::Each(testing::Gt(25)));
    EXPECT_EQ(farthest, 2) << "half of four items";
    // true as the second argument moves even a record that isn't randomizable.
    kept.Randomize(1, true);
    EXPECT_NE(kept.value, 5);
}

TEST(ParameterBase, TellsWhoHasToKnow)
{
    MPluginParameter record(part);
    record.name = "Depth";
    record.category = "Global";
    Listener listener;
    ParameterBase parameter(record, 4, listener, "Mix");
    parameter.plugin = &listener;
    parameter.firstIndex = 10;
    parameter.idPrefix = "Effect";
    EXPECT_EQ(parameter.GetID(0), "Effect - Global - Mix - Depth");

    // With true the value changes but nobody is told.
    parameter.SetValue(0, 0.5, true);
    EXPECT_EQ(record.value, 0.5);
    EXPECT_THAT(listener.events, ElementsAre());
    parameter.SetValue(0, std::nan(""));
    EXPECT_EQ(record.value, 0.5);
    EXPECT_THAT(listener.events, ElementsAre());

    parameter.SetValue(0, 7);
    EXPECT_EQ(record.value, 1);
    // The owner hears the index given to the constructor, and the host hears nothing.
    // SendAllAutomation below counts from firstIndex instead, so it sends 10.
    EXPECT_THAT(listener.events, ElementsAre("changed 4", "update"));

    listener.events.clear();
    parameter.SendAllAutomation();
    EXPECT_THAT(listener.events, ElementsAre("sent 10 1.000000"));
}

TEST(ParameterBase, IsReadAndSetWithoutTakingMemory)
{
    // Does nothing, because Listener would take memory for its events and spoil the count.
    struct Effect : MParameterOwner {
        void OnParameterChange(int) override { }
        void NeedUpdate() override { }
    } effect;
    MPluginParameter record(squared);
    ParameterBase parameter(record, 0, effect);
    const long before = CountAllocations();
    parameter.SetValue(0, 0.5);
    const double value = parameter.GetValue(0);
    EXPECT_EQ(CountAllocations(), before);
    EXPECT_DOUBLE_EQ(value, 0.5);
}

TEST(CreateParameters, ShowsHostsWhatTheyMayAutomate)
{
    using Record = MPluginParameter;
    // Filters is a group without a setting and only gives its name to what follows; Detector has a
    // setting too, so it is also a parameter in its own group.
    Record table[]
        = { Record(part), Record(), Record(part), Record(toggle, Record::Kind::Group), Record(part), Record(toggle) };
    int index = 0;
    for (const char* name : { "Hidden from hosts", "Filters", "Slope", "Detector", "Order", "Mono" })
        table[index++].name = name;
    table[0].automatable = false;
    table[1].kind = Record::Kind::Group;
    // Its default is 1, so it needs another value for the change below to be one.
    table[3].value = 0;
    // Mono ends the group and so stands without the group's name.
    table[5].endsGroup = true;

    Listener listener;
    const auto parameters = CreateParameters(table, listener);
    std::vector<std::string> names;
    for (const auto& parameter : parameters)
        names.push_back(testing::PrintToString(parameter->GetID(0)));
    EXPECT_THAT(
        names, ElementsAre("\"Filters - Slope\"", "\"Detector - Detector\"", "\"Detector - Order\"", "\"Mono\""));

    // Parameter 1 is record 3 of the table, as the hidden record and the plain heading became no
    // parameters.
    parameters[1]->SetValue(0, 1);
    EXPECT_EQ(table[3].value, 1);
    EXPECT_EQ(listener.events[0], "changed 3") << "the effect counts all records of its table";
}
