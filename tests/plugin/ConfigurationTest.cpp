#include "plugin/Configuration.h"

#include "core/files/MFile.h"
#include "io/MStdFileStream.h"
#include "plugin/MAudioPlugin.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

namespace {

struct GainPlugin : MAudioPlugin {
    GainPlugin() { productName = "Gain  er"; }
    void Store(const MXMLDocument& document) override { document.Store("gain", gain); }

    int gain = 0;
};

struct Configuration : testing::Test {
    MString PathOf(const char16_t* name) const { return MString(user / (std::u16string(u"Corvane/") + name)); }
    MString GetProductPath() const { return PathOf(u"Corvane Valtrix/GlobalConfiguration.xml"); }

    static void Write(const MString& path, const MString& text)
    {
        MStdFileStream file(path, MFileMode::Create);
        file.WriteString(text);
        file.Close();
    }
    static MString Read(const MString& path) { return MStdFileStream(path, MFileMode::Read).ReadAllText(); }

    MTestUserData user;
    GainPlugin plugin;
};

} // namespace

TEST_F(Configuration, ValuesHaveDefaultsAndStay)
{
    EXPECT_FALSE(MAudioPlugin::IsSurroundEnabled());
    EXPECT_TRUE(MAudioPlugin::IsConfirmationEnabled());
    EXPECT_EQ(plugin.GetEditorMode(), MEditorMode::Knobs);
    EXPECT_EQ(plugin.GetDefaultSize(), MEditorSize());
    EXPECT_FALSE(plugin.LoadDefaultSettings());

    MAudioPlugin::SetSurroundEnabled(true);
    plugin.SetDefaultSize({ 900, 700 });
    plugin.SetEditorMode(MEditorMode::Buttons);

    EXPECT_TRUE(MAudioPlugin::IsSurroundEnabled());
    EXPECT_EQ(plugin.GetEditorMode(), MEditorMode::Buttons);
    EXPECT_EQ(plugin.GetDefaultSize(), (MEditorSize{ 900, 700 }));
    EXPECT_EQ(Read(PathOf(u"MPluginConfiguration.xml")),
        "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<Configuration Surround=\"1\"/>\n");
    EXPECT_EQ(LoadGlobalConfiguration().GetAttribute("DefaultSizeGainer"), "900,700");

    plugin.ResetDefaultSize();
    EXPECT_EQ(plugin.GetDefaultSize(), MEditorSize());
}

TEST_F(Configuration, FilesMayBeWrittenByOthers)
{
    ChangeGlobalConfiguration([](MXMLElement& root) {
        root.SetAttribute("editormode", "knobs");
        root.SetAttribute("DefaultSizeGainer", "900;700");
    });
    EXPECT_EQ(plugin.GetEditorMode(), MEditorMode::Knobs);
    EXPECT_EQ(plugin.GetDefaultSize(), (MEditorSize{ 900, 700 }));

    ChangeGlobalConfiguration([](MXMLElement& root) { root.SetAttribute("EditorMode", "Faders"); });
    EXPECT_EQ(plugin.GetEditorMode(), MEditorMode::Sliders);
}

TEST_F(Configuration, NewInstancesStartWithTheDefaultSettings)
{
    plugin.gain = 7;
    plugin.SetDefaultSettingsToCurrent();
    plugin.SetEditorMode(MEditorMode::Sliders);
    plugin.gain = 8;
    plugin.SetDefaultSettingsToCurrent();

    GainPlugin other;
    EXPECT_TRUE(other.LoadDefaultSettings());
    EXPECT_EQ(other.gain, 8);
    EXPECT_EQ(LoadGlobalConfiguration().GetSubItemCount(), 1);
}

TEST_F(Configuration, DamagedFilesCountAsAbsentAndAreKept)
{
    plugin.SetEditorMode(MEditorMode::Sliders);
    for (const char* damaged : { "<Configuration EditorMode=\"Butt", "<Configuration><a></Configuration>" }) {
        Write(GetProductPath(), damaged);
        EXPECT_EQ(plugin.GetEditorMode(), MEditorMode::Knobs);
        EXPECT_FALSE(plugin.LoadDefaultSettings());
        EXPECT_EQ(Read(GetProductPath()), damaged) << "reading changes nothing";
        plugin.SetDefaultSize({ 1, 2 });
    }
    EXPECT_EQ(Read(GetProductPath() + ".damaged"), "<Configuration EditorMode=\"Butt");
    EXPECT_EQ(Read(GetProductPath() + ".damaged2"), "<Configuration><a></Configuration>");
    EXPECT_EQ(plugin.GetDefaultSize(), (MEditorSize{ 1, 2 }));
}

TEST_F(Configuration, DamagedDefaultSettingsCountAsAbsentAndAreKept)
{
    ChangeGlobalConfiguration([](MXMLElement& root) { root.AddSubItem("defaultsettings", "78DA00"); });
    plugin.gain = 3;
    EXPECT_FALSE(plugin.LoadDefaultSettings());
    EXPECT_EQ(plugin.gain, 3);

    plugin.SetDefaultSettingsToCurrent();
    EXPECT_TRUE(plugin.LoadDefaultSettings());
    EXPECT_EQ(LoadGlobalConfiguration().GetRequiredSubItem("DamagedDefaultSettings").GetText(), "78DA00");
}

TEST_F(Configuration, AFileThatCannotBeReplacedStays)
{
    // A folder in the file's place can't be opened, written or moved away unnoticed.
    MFile::CreatePath(PathOf(u"MPluginConfiguration.xml"));
    EXPECT_FALSE(MAudioPlugin::IsSurroundEnabled());
    EXPECT_THROW(MAudioPlugin::SetSurroundEnabled(true), MException);
    EXPECT_TRUE(MFile::DirectoryExists(PathOf(u"MPluginConfiguration.xml")));
}
