#include "plugin/Configuration.h"

#include "core/files/MFile.h"
#include "io/MStdFileStream.h"
#include "plugin/MUserPreferences.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

namespace {

const char* const product = "Gain  er";

void SetDefaultGain(int gain)
{
    MXMLElement settings("Settings");
    settings.SetInt64Attribute("gain", gain);
    MUserPreferences::SetDefaultSettings(settings);
}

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
};

} // namespace

TEST_F(Configuration, ValuesHaveDefaultsAndStay)
{
    EXPECT_FALSE(MUserPreferences::IsSurroundEnabled());
    EXPECT_TRUE(MUserPreferences::IsConfirmationEnabled());
    EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Knobs);
    EXPECT_EQ(MUserPreferences::GetDefaultSize(product), MSize());
    EXPECT_FALSE(MUserPreferences::GetDefaultSettings());

    MUserPreferences::SetSurroundEnabled(true);
    MUserPreferences::SetDefaultSize(product, { 900, 700 });
    MUserPreferences::SetEditorMode(MEditorMode::Buttons);

    EXPECT_TRUE(MUserPreferences::IsSurroundEnabled());
    EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Buttons);
    EXPECT_EQ(MUserPreferences::GetDefaultSize(product), (MSize{ 900, 700 }));
    EXPECT_EQ(Read(PathOf(u"MPluginConfiguration.xml")),
        "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<Configuration Surround=\"1\"/>\n");
    EXPECT_EQ(LoadGlobalConfiguration().GetAttribute("DefaultSizeGainer"), "900,700");

    MUserPreferences::ResetDefaultSize(product);
    EXPECT_EQ(MUserPreferences::GetDefaultSize(product), MSize());
}

TEST_F(Configuration, FilesMayBeWrittenByOthers)
{
    ChangeGlobalConfiguration([](MXMLElement& root) {
        root.SetAttribute("editormode", "knobs");
        root.SetAttribute("DefaultSizeGainer", "900;700");
    });
    EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Knobs);
    EXPECT_EQ(MUserPreferences::GetDefaultSize(product), (MSize{ 900, 700 }));

    ChangeGlobalConfiguration([](MXMLElement& root) { root.SetAttribute("EditorMode", "Faders"); });
    EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Sliders);
}

TEST_F(Configuration, NewInstancesStartWithTheDefaultSettings)
{
    SetDefaultGain(7);
    MUserPreferences::SetEditorMode(MEditorMode::Sliders);
    SetDefaultGain(8);

    EXPECT_EQ(MUserPreferences::GetDefaultSettings().value().GetAttribute("gain"), "8");
    EXPECT_EQ(LoadGlobalConfiguration().GetSubItemCount(), 1);
}

TEST_F(Configuration, DamagedFilesCountAsAbsentAndAreKept)
{
    MUserPreferences::SetEditorMode(MEditorMode::Sliders);
    for (const char* damaged : { "<Configuration EditorMode=\"Butt", "<Configuration><a></Configuration>" }) {
        Write(GetProductPath(), damaged);
        EXPECT_EQ(MUserPreferences::GetEditorMode(), MEditorMode::Knobs);
        EXPECT_FALSE(MUserPreferences::GetDefaultSettings());
        EXPECT_EQ(Read(GetProductPath()), damaged) << "reading changes nothing";
        MUserPreferences::SetDefaultSize(product, { 1, 2 });
    }
    EXPECT_EQ(Read(GetProductPath() + ".damaged"), "<Configuration EditorMode=\"Butt");
    EXPECT_EQ(Read(GetProductPath() + ".damaged2"), "<Configuration><a></Configuration>");
    EXPECT_EQ(MUserPreferences::GetDefaultSize(product), (MSize{ 1, 2 }));
}

TEST_F(Configuration, DamagedDefaultSettingsCountAsAbsentAndAreKept)
{
    ChangeGlobalConfiguration([](MXMLElement& root) { root.AddSubItem("defaultsettings", "78DA00"); });
    EXPECT_FALSE(MUserPreferences::GetDefaultSettings());

    SetDefaultGain(3);
    EXPECT_TRUE(MUserPreferences::GetDefaultSettings());
    EXPECT_EQ(LoadGlobalConfiguration().GetRequiredSubItem("DamagedDefaultSettings").GetText(), "78DA00");
}

TEST_F(Configuration, AFileThatCannotBeReplacedStays)
{
    // A folder in the file's place can't be opened, written or moved away unnoticed.
    MFile::CreatePath(PathOf(u"MPluginConfiguration.xml"));
    EXPECT_FALSE(MUserPreferences::IsSurroundEnabled());
    EXPECT_THROW(MUserPreferences::SetSurroundEnabled(true), MException);
    EXPECT_TRUE(MFile::DirectoryExists(PathOf(u"MPluginConfiguration.xml")));
}
