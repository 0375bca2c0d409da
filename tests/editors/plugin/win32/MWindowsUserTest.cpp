#include "editors/plugin/MWindowsUser.h"

#include "gui/style/MStyle.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/MWindows.h"
#include "plugin/MModule.h"
#include "tests/support/MTestUserData.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <thread>

TEST(MWindowsUser, StartsWithTheUsersStyleOrElseTheBuiltInOne)
{
    const MTestUserData user;
    for (const auto& [settings, width] : { std::pair(R"(<StyleConfiguration ResizeX="2" ResizeY="2"/>)", 200),
             std::pair(R"(<StyleConfiguration ResizeX="2" Resi)", 100) }) {
        std::ofstream(std::filesystem::path(MModule::GetDataFilePath().ToU16()) / "Style.cfg") << settings;
        const MWindowsUser first;
        EXPECT_EQ(MWindows::Get().GetStyle().Resize(MSize{ 100, 100 }).width, width) << settings;
    }
}

TEST(MWindowsUser, SharesTheWindowsOnOneThreadAtATime)
{
    const MTestUserData user;
    std::optional<MWindowsUser> first(std::in_place), second(std::in_place);
    first.reset();
    EXPECT_NE(MWindows::Find(), nullptr);
    {
        const MGUITurn shown(MGUITurn::Claim::Lasting);
        std::thread([] { EXPECT_THROW(MWindowsUser(), MException); }).join();
    }
    second.reset();
    EXPECT_EQ(MWindows::Find(), nullptr);
    std::thread([] { EXPECT_NO_THROW(MWindowsUser()); }).join();
}
