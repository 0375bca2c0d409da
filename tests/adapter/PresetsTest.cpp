#include "adapter/MOutputGainMatcher.h"
#include "core/SharedRandom.h"
#include "core/text/MFormat.h"
#include "core/threads/MThread.h"
#include "io/MFileLock.h"
#include "plugin/MParameterLookup.h"
#include "tests/adapter/Support.h"
#include "tests/presets/ExchangeServer.h"
#include "tests/presets/Support.h"

#include <cmath>
#include <future>

namespace {

struct PluginPresets : Plugin {
    int Find(const char* name) const { return MParameterLookup(plugin).FindParameterByName(name); }
    double Get(const char* name) const { return plugin.GetParameter(Find(name)); }
    MPreset Add(const MString& name, const char* parameter, double value)
    {
        plugin.SetParameter(Find(parameter), value);
        return *plugin.presets.AddPreset(library.Read(), name);
    }

    // The host plays a tone while the user waits.
    void PlayWhileWaiting()
    {
        plugin.StoreSampleRate(8000);
        plugin.InitProcessing();
        person.whileWaiting = [this](int milliseconds) { PlayTone(plugin, milliseconds); };
    }

    Valtrix plugin;
    MPresetLibrary& library = plugin.presets.library;
    ScriptedUser person;
    MPresetCommands commands{ plugin.presets, person };
    MOutputGainMatcher matcher{ plugin, person };
};

} // namespace

TEST_F(PluginPresets, AreSteppedThroughByAParameterAndByMIDI)
{
    for (const double gain : { 0.125, 0.25, 0.75 })
        Add("x", "Gain 1", gain);
    Play(plugin, 64);
    const int loads = plugin.GetSettingsChangeCount();
    for (const double trigger : { 0.0, 0.66, 0.67, 1.0 }) {
        plugin.SetParameter(374, trigger);
        Play(plugin, 64);
    }
    for (int waited = 0; !plugin.presets.FindCurrent(library.Read()) && waited < 10'000; ++waited)
        MThread::Sleep(1);
    plugin.FinishRequests();
    EXPECT_EQ(plugin.GetSettingsChangeCount(), loads + 1);
    EXPECT_NEAR(Get("Gain 1"), 0.125, 1e-6);
    EXPECT_TRUE(plugin.haveValuesChanged) << "the host has to hear of it";

    MXMLElement state = Save(plugin);
    EXPECT_EQ(state.GetAttribute("CurrentPresetIndex"), "0") << "earlier versions read it";
    state.GetOrAddSubItem("PreviousNextPresetController")
        = Parse(R"(<PreviousNextPresetController Enabled="1" Controller="1"/>)");
    Valtrix reopened;
    Load(reopened, state);
    reopened.control.GetMIDI().ProcessMIDIController({}, 0, 1, 1.0);
    Save(reopened);
    EXPECT_NEAR(reopened.GetParameter(Find("Gain 1")), 0.25, 1e-6) << "also while no blocks run, as in bypass";
}

TEST_F(PluginPresets, AreRememberedByProjects)
{
    const MPreset first = Add("Old", "Gain 1", 0.125);
    Add("Bass", "Gain 1", 0.25);
    Add("Drums", "Gain 1", 0.75);
    const auto getCurrent = [&](Valtrix& instance) {
        const std::optional<MPreset> current = instance.presets.FindCurrent(library.Read());
        return current ? current->GetName() : "none";
    };
    EXPECT_EQ(getCurrent(plugin), "none");
    plugin.presets.LoadPresetByIndex(1);
    const MXMLElement state = Save(plugin);
    plugin.SetDefaultSettingsToCurrent();
    plugin.presets.LoadPreset(Add("Stored with Bass", "Gain 1", 0));
    plugin.presets.LoadPresetByIndex(3);
    EXPECT_EQ(getCurrent(plugin), "Stored with Bass");
    library.Delete(first);

    Valtrix reopened;
    EXPECT_EQ(getCurrent(reopened), "none") << "the default settings are no preset";
    Load(reopened, state);
    EXPECT_EQ(getCurrent(reopened), "Bass");

    Load(reopened, Parse(R"(<x CurrentPresetIndex="1"/>)"));
    EXPECT_EQ(getCurrent(reopened), "none") << "earlier versions stored the position only";
    reopened.presets.LoadPresetByOffset(1);
    EXPECT_EQ(getCurrent(reopened), "Stored with Bass") << "but steps go on from it";
    Load(reopened, Parse(R"(<x CurrentPresetIndex="4294967297"/>)"));
    EXPECT_TRUE(reopened.presets.LoadPresetByOffset(1));
}

TEST_F(PluginPresets, ThatAnotherProgramHoldsKeepNoHostWaiting)
{
    Add("Low", "Gain 1", 0.25);
    Add("High", "Gain 1", 0.75);
    for (const bool loads : { false, true }) {
        Valtrix stepping;
        Play(stepping, 64);
        // A thread may take its own lock again, so the host needs another thread than the holder.
        std::optional<MFileLock> held(library.GetPath());
        stepping.SetParameter(374, 1);
        Play(stepping, 64);
        MThread::Sleep(50);
        auto host
            = std::async(std::launch::async, [&] { loads ? Load(stepping, Parse("<x/>")) : (void)Save(stepping); });
        EXPECT_EQ(host.wait_for(std::chrono::seconds(4)), std::future_status::ready);
        held.reset();
        host.get();
        stepping.FinishRequests();
        EXPECT_EQ(stepping.presets.FindCurrent(library.Read()).has_value(), !loads)
            << "the step comes late, but never on top of a project";
    }
}

TEST_F(PluginPresets, ServeASessionWithAThousand)
{
    const MPreset low = Add("Low", "Gain 1", 0.25), high = Add("High", "Gain 1", 0.75);
    MXMLElement thousand;
    for (int i = 0; i < 10; ++i) {
        MXMLElement& folder = thousand.AddSubItem("Directory");
        folder.SetAttribute("Name", MString::FromInt64(i));
        for (int j = 0; j < 100; ++j)
            (folder.AddSubItem({}) = (j % 2 ? high : low).GetElement()).SetAttribute("name", Format("{0}-{1}", i, j));
    }
    const MPresetFolder root = library.ReplaceFolderContents(library.Read(), thousand);
    const MString file(user / u"all.mpresets");
    person.answers = { "Mine", "Renamed", file, file };

    EXPECT_TRUE(commands.LoadPresetByOffset(-1));
    EXPECT_EQ(plugin.presets.FindCurrent(root)->GetName(), "9-99");
    EXPECT_TRUE(commands.Add(root.GetFolders()[1]));
    EXPECT_EQ(plugin.presets.FindCurrent(library.Read())->GetPosition(), 200);
    EXPECT_TRUE(commands.Replace(root.CollectPresets()[0]));
    EXPECT_TRUE(commands.Delete(root.CollectPresets()[1]));
    const MPresetFolder renamed = commands.RenameFolder(root.GetFolders()[1]).value();
    EXPECT_TRUE(commands.ExportPresetDirectory(renamed));
    EXPECT_TRUE(commands.ImportPresetDirectory(root.GetFolders()[9]));
    EXPECT_EQ(plugin.GenerateRandomSettingsSmart(), 1001);
    EXPECT_THAT(Get("Gain 1"), testing::AnyOf(testing::DoubleNear(0.25, 1e-6), testing::DoubleNear(0.75, 1e-6)));

    ExchangeServer server({ ExchangeServer::Offer(Preset("Theirs", "", R"(ExchangeIndex="1" parameterGain="0")")),
        ExchangeServer::Reply("OK\n") });
    EXPECT_TRUE(commands.ReportOnlinePresetExchange());
    EXPECT_EQ(server.GetSent().CollectPresets().size(), 1001u);
    EXPECT_EQ(person.error, "");

    Valtrix later;
    EXPECT_EQ(later.presets.library.Read().CollectPresets().size(), 1002u);
    later.presets.LoadPresetByIndex(1);
    EXPECT_NEAR(later.GetParameter(Find("Gain 1")), 0.75, 1e-6) << "the one that was replaced";
}

TEST_F(PluginPresets, LeaveNothingOfTheSettingsBefore)
{
    SharedRandom::Seed(2);
    for (const double amount : { 0, 1 }) {
        plugin.GenerateRandomSettings(amount);
        const MPreset preset = plugin.presets.AddPreset(library.Read(), "x").value();
        std::vector<double> values;
        for (int index = 0; index < plugin.GetParameterCount(); ++index)
            values.push_back(plugin.GetParameter(index));
        plugin.GenerateRandomSettings(1);
        plugin.presets.LoadPreset(preset);
        for (int index = 0; index < plugin.GetParameterCount(); ++index)
            EXPECT_NEAR(plugin.GetParameter(index), values[index], 1e-5)
                << testing::PrintToString(plugin.GetParameterID(index));
    }
}

TEST_F(PluginPresets, LeaveTheSnapshotsAndTheSetUpAlone)
{
    Add("A", "Gain 1", 0.25);
    Load(plugin, Parse(R"(<x AGC="1" Bypass="1" upsampling="2" ControllersEnabled="1" PresetIndex="2">
        <Preset0 parameterGain="3"/></x>)"));
    const MXMLElement before = Save(plugin);
    EXPECT_TRUE(plugin.presets.LoadPresetByIndex(0));
    const MXMLElement after = Save(plugin);
    for (const char* name : { "AGC", "Bypass", "upsampling", "ControllersEnabled", "PresetIndex" })
        EXPECT_EQ(after.GetAttribute(name), before.GetAttribute(name)) << name;
    EXPECT_TRUE(after.GetRequiredSubItem("Preset0") == before.GetRequiredSubItem("Preset0"));
}

TEST_F(PluginPresets, OfControllersHoldNothingElse)
{
    MXMLElement preset("preset");
    const auto set = [&](int source, const char* name) {
        plugin.control.Change([&](MControlSettings& settings) {
            settings.controllers[3].source = source;
            settings.multiParameters[0].name = name;
        });
    };
    set(7, "Then");
    plugin.control.StoreControllers(MXMLDocument::Save(preset));
    set(8, "Now");
    plugin.control.StoreControllers(MXMLDocument::Load(preset));
    EXPECT_EQ(plugin.control.GetSettings().controllers[3].source, 7);
    EXPECT_EQ(plugin.control.GetSettings().multiParameters[0].name, "Now");
}

TEST_F(PluginPresets, ThatAreActiveComeWithTheirControllers)
{
    plugin.LoadActivePreset(0);
    EXPECT_TRUE(plugin.GetActivePreset().isEditing) << "there are none";

    const std::string settings
        = R"(<x><MultiParameters><MultiParameter1 Name="Air" ParameterName="Gain 1"/></MultiParameters></x>)";
    MXMLElement file = Parse(R"(<x NamePrefix="P"><preset>zz</preset><other/><preset Name="lain"/><preset/></x>)");
    file.GetSubItem(2).SetText(MString::FromCStringCopy(settings));
    file.GetSubItem(3).StoreElementAsData(Parse(settings), true);
    MXMLWriter::SaveFile(file, MString(user / u"Corvane/Valtrixpresets.active"));

    for (const int index : { 1, 99 }) {
        Valtrix active;
        EXPECT_EQ(active.activePresets.GetName(1), "Plain");
        EXPECT_NE(GetError([&] { active.LoadActivePreset(0); }), "");
        EXPECT_TRUE(active.GetActivePreset().isEditing);
        active.LoadActivePreset(index);
        EXPECT_EQ(active.control.GetSettings().controllers[1].target.id, "MultiParameter 2");
        EXPECT_EQ(active.control.GetSettings().controllers[1].source, 21);
        Load(plugin, Save(active));
        EXPECT_FALSE(plugin.GetActivePreset().isEditing);
    }
    EXPECT_EQ(plugin.GetActivePreset().current, 0);
    EXPECT_EQ(Write(*Save(plugin).FindSubItem("ActivePreset")), R"(<ActivePreset CurrentActivePreset="2" Edit="0"/>)")
        << "a machine without the file hands the project on as it was";

    Add("A", "Gain 1", 0);
    Add("B", "Gain 1", 1);
    EXPECT_EQ(plugin.GenerateRandomSettingsSmart(), 2);
    EXPECT_TRUE(plugin.GetActivePreset().isEditing);
}

TEST_F(PluginPresets, RandomSettingsStayNearAndLeaveLevelsAlone)
{
    Load(plugin,
        Parse(R"(<x><MultiParameters><MultiParameter1 Name="Air" ParameterName="Gain 2"/></MultiParameters></x>)"));
    const double output = Get("Output gain"), first = Get("MultiParameter 1"), second = Get("MultiParameter 2");
    SharedRandom::Seed(1);
    plugin.GenerateRandomSettings(0.1);
    EXPECT_NE(Get("Gain 1"), 0.5);
    EXPECT_NEAR(Get("Gain 1"), 0.5, 0.1);
    for (int i = 0; i < 10; ++i) {
        plugin.GenerateRandomSettings(1);
        EXPECT_TRUE(std::isfinite(Play(plugin, 512).back()));
    }
    EXPECT_EQ(Get("Output gain"), output);
    EXPECT_EQ(Get("MultiParameter 2"), second);

    const double gain = Get("Gain 2");
    plugin.GenerateRandomSettingsForMultiParameters(1);
    EXPECT_EQ(Get("MultiParameter 1"), first) << "it has no name";
    EXPECT_NE(Get("MultiParameter 2"), second);
    EXPECT_NE(Get("Gain 2"), gain);
}

TEST_F(PluginPresets, TheOutputGainIsSetOnlyFromSound)
{
    plugin.SetParameter(Find("Input gain"), 0.625);
    matcher.ComputeOptimalOutputGain();
    EXPECT_NE(std::exchange(person.error, {}), "");
    EXPECT_FALSE(plugin.settings.autoGain);

    PlayWhileWaiting();
    person.cancelsAt = 30;
    matcher.ComputeOptimalOutputGain();
    EXPECT_FALSE(plugin.settings.autoGain);
    EXPECT_EQ(Get("Output gain"), 0.5);

    person.cancelsAt = INT32_MAX;
    matcher.ComputeOptimalOutputGain();
    EXPECT_NEAR(Get("Output gain"), 0.375, 0.002);
    EXPECT_FALSE(plugin.settings.autoGain);
    EXPECT_EQ(person.error, "");
}

TEST_F(PluginPresets, AreLevelledOnlyFromTheirOwnSound)
{
    Add("Loud", "Input gain", 0.625);
    Add("Soft", "Input gain", 0.25);
    const std::string before = ReadFile(library.GetPath());
    const MProcessingSettings processing = plugin.settings;
    const auto expectRefusal = [&](const char* why) {
        matcher.ProcessPresets();
        EXPECT_NE(std::exchange(person.error, {}), "") << why;
        EXPECT_EQ(ReadFile(library.GetPath()), before) << why;
        EXPECT_EQ(plugin.settings, processing) << why;
    };
    expectRefusal("the host doesn't play");
    person.whileWaiting = [&](int) { Play(plugin, 3 * 48000, 0); };
    expectRefusal("it plays silence");
    PlayWhileWaiting();
    person.whileWaiting = [&, play = person.whileWaiting](int milliseconds) {
        plugin.presets.LoadPresetByOffset(1);
        play(milliseconds);
    };
    expectRefusal("a pedal has stepped on");

    PlayWhileWaiting();
    person.agrees = false;
    matcher.ProcessPresets();
    EXPECT_EQ(ReadFile(library.GetPath()), before);
    person.agrees = true;
    plugin.SetParameter(Find("Gain 2"), 0.25);
    const std::string settings = Write(Save(plugin));
    person.whileWaiting = [&, play = person.whileWaiting](int milliseconds) {
        plugin.SetParameter(Find("Frequency 1"), 0.75); // automation
        EXPECT_EQ(Write(Save(plugin)), settings) << "the host saves meanwhile";
        play(milliseconds);
    };
    matcher.ProcessPresets();
    EXPECT_EQ(person.error, "");
    EXPECT_EQ(plugin.settings, processing);
    EXPECT_EQ(Write(Save(plugin)), settings) << "the user works on these";
    const double frequency = Get("Frequency 1");
    for (const auto& [index, gain] : { std::pair{ 0, 0.375 }, { 1, 0.75 } }) {
        plugin.presets.LoadPresetByIndex(index);
        EXPECT_NEAR(Get("Output gain"), gain, 0.002);
        EXPECT_EQ(Get("Frequency 1"), frequency) << "automation isn't the preset's";
    }

    person.whileWaiting = [&](int) { plugin.OnChangePreset(1); };
    const std::string own = Write(Save(plugin));
    matcher.ProcessPresets();
    EXPECT_NE(std::exchange(person.error, {}), "") << "a pedal has chosen snapshot B";
    plugin.OnChangePreset(0);
    EXPECT_EQ(Write(Save(plugin)), own) << "and A keeps what the user works on";

    PlayWhileWaiting();
    Valtrix other;
    const std::string project = Write(Save(other));
    person.whileAsked = [&] {
        if (plugin.IsTrying())
            Load(plugin, Parse(project));
    };
    matcher.ProcessPresets();
    EXPECT_NE(person.error, "");
    EXPECT_EQ(Write(Save(plugin)), project) << "the host has loaded it between two presets";
    person.whileAsked = [] { };

    WriteFile(library.GetPath(), R"(<x><preset name="Damaged" compressed="1">78</preset></x>)");
    matcher.ProcessPresets();
    EXPECT_EQ(library.Read().GetPresets()[0].GetElement().GetText(), "78");
}
