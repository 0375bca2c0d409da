/*
 * Checks how long the module exists, which resources it finds, and how help texts and preset lists
 * are read from files. Tests that call MModule::Get create a MModuleUser first and keep it until
 * they are done. Tests with files load once while there is none, then write one and load again.
 */
#include "plugin/MModule.h"

#include "core/files/MFile.h"
#include "io/MStdFileStream.h"
#include "plugin/MModuleUser.h"
#include "plugin/MPresetDocument.h"
#include "tests/support/MTestUserData.h"
#include "tests/support/PrintText.h"

#include <gtest/gtest.h>
#include <thread>

TEST(Module, IsThereWhileItHasUsers)
{
    std::vector<std::thread> hosts;
    for (int i = 0; i < 8; ++i)
        hosts.emplace_back([] {
            // Users come and go 200 times in each of eight threads, so that first and last users
            // of different threads meet in changing orders.
            for (int pass = 0; pass < 200; ++pass) {
                const MModuleUser first;
                const MModule& module = MModule::Get();
                {
                    // Ends at once while `first` lives on, so Get must still return the same
                    // object afterwards.
                    const MModuleUser second;
                }
                ASSERT_EQ(&module, &MModule::Get());
                ASSERT_TRUE(MFile::Exists(module.GetFileName()));
            }
        });
    for (std::thread& host : hosts)
        host.join();
    EXPECT_FALSE(MModuleUser::HasAny());
}

TEST(Module, HasBuiltInResources)
{
    const MModuleUser user;
    const MData logo = MModule::Get().FindResource("logo");
    // Stops the test before the reads at 2 and 12 could go past the end.
    ASSERT_GE(logo.Size(), 18);
    EXPECT_EQ(logo.Bytes()[2], 2) << "an uncompressed true-colour picture";
    EXPECT_EQ(logo.Bytes()[12], 32) << "pixels wide";
    for (const char* id : { "MultiBandMute0", "MultiBandSolo1", "MultiBandBypass1", "Eqeqpoint", "Eqeqpoint10" })
        EXPECT_NO_THROW(MModule::Get().FindResource(id)) << id;
    // Begins with the name of an existing resource, so a search content with a matching prefix
    // would not throw.
    EXPECT_THROW(MModule::Get().FindResource("logotype"), MException);
}

TEST(Module, HelpTextsMayBeMissing)
{
    const MTestUserData user;
    EXPECT_EQ(MModule::LoadDocumentation("FPresets"), "");

    const MString folder(user / u"Corvane/Data/DocEffects");
    MFile::CreatePath(folder);
    MStdFileStream file(folder + "/FPresets.txt", MFileMode::Create);
    file.WriteString("one\r\ntwo");
    file.Close();
    EXPECT_EQ(MModule::LoadDocumentation("FPresets"), "one\ntwo");
}

TEST(PresetDocument, ListsThePresetsAtTheTopOfItsFile)
{
    const MModuleUser user;
    const MTestFolder folder;
    const MString path(folder / u"presets.xml");
    MPresetDocument document;
    document.SetPath(path);
    EXPECT_TRUE(document.GetPresets().empty()) << "there is neither a file nor a resource";

    MStdFileStream file(path, MFileMode::Create);
    // The preset inside the folder is left out and the capital in `Preset` makes no difference, so
    // 2 of 3 are listed.
    file.WriteString("<all><preset/><folder><preset/></folder><Preset name=\"second\"/></all>");
    file.Close();
    // The path is the same as before, yet the file has to be read anew.
    document.SetPath(path);
    ASSERT_EQ(document.GetPresets().size(), 2u);
    EXPECT_EQ(document.GetPresets()[1]->GetAttribute("name"), "second");
}
