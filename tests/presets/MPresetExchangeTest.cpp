/*
 * Exchanges presets with a scripted server and checks what is sent, what is taken over and how the
 * library is marked afterwards. An exchange first receives an offer, then sends the user's own
 * presets if there are new ones, and needs the server's "ok" for these. The ExchangeIndex of the
 * root and of the presets records what has been dealt with, so that nothing is sent or added
 * twice. The last tests cover the weekly exchange, which runs in the background and has to be
 * waited for or cancelled.
 */
#include "presets/MPresetExchange.h"
#include "platform/os/MSystemClock.h"
#include "plugin/MUserPreferences.h"
#include "tests/presets/ExchangeServer.h"
#include "tests/presets/Support.h"

namespace {

const std::string ok = ExchangeServer::Reply(" ok\r\n");

// A preset as the server offers it, with the value "s" to tell it from the user's own, which have
// "1" or "2".
std::string Theirs(const std::string& name, int index)
{
    return Preset(name, "s", R"(ExchangeIndex=")" + std::to_string(index) + R"(")");
}

// Writes the index of the root, a colon, and one index for each preset in the order of positions,
// with "-" for a preset that has none.
MString GetIndices(const MPresetFolder& root)
{
    MString text = root.GetElement().GetAttribute("ExchangeIndex") + ":";
    for (const MPreset& preset : root.CollectPresets())
        text += preset.GetElement().GetAttribute("ExchangeIndex", "-");
    return text;
}

} // namespace

TEST_F(Presets, AreExchangedOnce)
{
    WriteFile(path,
        R"(<x ExchangeIndex="5">)" + Preset("Caf&#233;") + Preset("My PRESET") + Folder("F", Preset("Pad")) + "</x>");
    // The library stands at index 5, so "Old" with 3 is skipped, as is the preset without a
    // number. "cafe" counts as the user's "Café". "Pad" is taken, since the user's own one is in
    // another folder. With "New" that makes two.
    const std::string offer = ExchangeServer::Offer(
        Theirs("Old", 3) + Theirs("cafe", 5) + Theirs("Pad", 5) + Preset("Unnumbered") + Folder("G", Theirs("New", 7)));
    {
        ExchangeServer server({ offer, ok });
        // The count lives in the stored function and goes on through the later exchanges, so the
        // other instance adds its preset just once, in the middle of the first exchange.
        user.whileAsked = [steps = 0]() mutable {
            if (++steps == 4)
                Instance().Add("Meanwhile", "2");
        };
        EXPECT_TRUE(commands.ReportOnlinePresetExchange());
        EXPECT_EQ(user.information, "2 presets have been added.");
        EXPECT_THAT(server.GetRequests()[0],
            testing::AllOf(
                testing::StartsWith("POST /monlinepresetexchange.php "), testing::EndsWith("\nid=Test&cmd=receive")));
        // "My PRESET" isn't sent, although it has no index yet either.
        EXPECT_EQ(::Describe(server.GetSent()), u"Café=1 F(Pad=1)");
        EXPECT_EQ(Describe(), u"Café=1 My PRESET=1 Meanwhile=2 Pad=s F(Pad=1) G(New=s)");
        // The highest index offered was 7, so the root and the two new presets get 8. The user's
        // own get 0, even the one that wasn't sent. "Meanwhile" came too late for this exchange
        // and keeps none, so the next one sends it.
        EXPECT_EQ(GetIndices(library.Read()), "8:00-808");
    }
    library.DeleteFolder(GetFolder(1));
    // The first of these two exchanges sends "Meanwhile" and needs the "ok". The second has
    // nothing to send and uses up only an offer. "New" has index 7, below the library's 8, and so
    // stays deleted.
    ExchangeServer server({ offer, ok, offer });
    commands.ReportOnlinePresetExchange();
    commands.ReportOnlinePresetExchange();
    EXPECT_EQ(::Describe(server.GetSent()), "Meanwhile=2 F()");
    EXPECT_EQ(library.Read().CollectPresets().size(), 5u) << "what the user has deleted doesn't come back";
    EXPECT_EQ(user.information.FindNoCase("There are no new presets"), 0);
    EXPECT_EQ(user.error, "");
}

TEST_F(Presets, AreAllThatIsTakenFromAServer)
{
    const std::string litter = R"(<a/><Directory Name="Empty"><Directory/><a/></Directory>)"
                               R"(<preset name="Blank" ExchangeIndex="1"/>)"
                               R"(<preset name="Damaged" ExchangeIndex="1" compressed="1">78DA</preset>)";
    // The same litter stands in the root and in a folder: foreign elements, empty folders, a
    // preset without settings and one that can't be unpacked. The library is empty, so nothing is
    // sent and one reply is enough.
    ExchangeServer server({ ExchangeServer::Offer(litter + Folder("F", litter + Theirs("New", 1))) });
    EXPECT_TRUE(commands.ReportOnlinePresetExchange());
    EXPECT_EQ(Describe(), "F(New=s)");
    EXPECT_THAT(ReadFile(path), testing::Not(testing::HasSubstr("<a")));
}

TEST_F(Presets, AreNotChangedByAnExchangeThatFails)
{
    const std::string offer = ExchangeServer::Offer(Theirs("New", 1));
    const char* failed = "Could not access the preset exchange server.";
    struct Case {
        const char* why;
        std::vector<std::string> replies;
        // Whether the failed attempt still counts as this week's exchange, so that IsDue is false
        // afterwards.
        bool waitsAWeek = true;
        int cancelsAt = INT32_MAX;
    };
    for (const Case& c : {
             Case{ "no answer", { "" } },
             Case{ "an error page", { "HTTP/1.0 500 Broken" + offer.substr(15) } },
             Case{ "no digits", { ExchangeServer::Reply("<html/>") } },
             Case{ "nothing", { ExchangeServer::Reply("") } },
             Case{ "cut off", { offer.substr(0, offer.size() - 20) } },
             Case{ "no name", { ExchangeServer::Offer(R"(<preset ExchangeIndex="1"/>)") } },
             Case{ "not taken", { offer, ExchangeServer::Reply("OK?\n") }, false },
             Case{ "cancelled", { offer }, false, 4 },
         }) {
        // Also takes away the time of the last exchange, which the case before may have left in
        // the root.
        Fill(Preset("Mine"));
        ExchangeServer server(c.replies);
        user.cancelsAt = c.cancelsAt;
        EXPECT_FALSE(commands.ReportOnlinePresetExchange()) << c.why;
        EXPECT_EQ(user.error, c.cancelsAt == 4 ? "Processing has been cancelled." : failed) << c.why;
        // Neither the root nor "Mine" has an index, and no second preset has arrived. A preset
        // marked here would not be sent by the next attempt.
        EXPECT_EQ(GetIndices(library.Read()), ":-") << c.why;
        EXPECT_EQ(MPresetExchange(manager, {}).IsDue(), !c.waitsAWeek) << c.why;
    }
}

TEST_F(Presets, AreReadFromAServerOnlyUntilTheUserCancels)
{
    ExchangeServer server({ ExchangeServer::Offer(Theirs("New", 1) + Theirs("Newer", 2)) });
    int steps = 0;
    user.whileAsked = [&] { ++steps; };
    user.whileWaiting = [&](int) {
        if (steps == 2) // all has been received
            user.cancelsAt = 0;
    };
    EXPECT_FALSE(commands.ReportOnlinePresetExchange());
    EXPECT_EQ(user.error, "Processing has been cancelled.");
}

TEST_F(Presets, AreExchangedWeeklyForThoseWhoWantIt)
{
    MSystemClock::Reading clock{};
    clock.local = { 2026, 3, 8, 12, 0, 0, 0 };
    MSystemClock::Replace(&clock);
    // Exactly seven days before the clock's reading isn't due yet; one second more is. A time that
    // can't be read counts as due.
    for (const auto& [last, isDue] : { std::pair{ "2026-03-01 12:00:00", false }, { "2026-03-01 11:59:59", true },
             { "never", true }, { "not yet", true } }) {
        WriteFile(path, R"(<x LastOnlineExchange=")" + std::string(last) + R"("/>)");
        EXPECT_EQ(MPresetExchange(manager, {}).IsDue(), isDue) << last;
    }
    MSystemClock::Replace(nullptr);

    // There is a single offer, for the last of the three calls below. The first finds the exchange
    // switched off, and the second is for a kind of preset that isn't exchanged.
    ExchangeServer server({ ExchangeServer::Offer(Theirs("New", 1)) });
    Instance analyzer(MPresetKind::Analyzer());
    const auto exchange = [](Instance& instance) {
        instance.manager.weeklyExchange.StartIfDue();
        instance.manager.weeklyExchange.Wait();
        return instance.Describe();
    };
    EXPECT_EQ(exchange(*this), "");
    MUserPreferences::SetOnlinePresetExchangeEnabled(true);
    EXPECT_EQ(exchange(analyzer), "") << "only the plugin's presets";
    EXPECT_EQ(exchange(*this), "New=s");
}

TEST_F(Presets, KeepNobodyWaitingForASilentServer)
{
    MUserPreferences::SetOnlinePresetExchangeEnabled(true);
    MLoopbackServer silent;
    ChangePluginConfiguration([&](MXMLElement& root) {
        root.SetAttribute("PresetExchangeServer", "127.0.0.1:" + MString::FromInt64(silent.GetPort()));
    });
    const auto begin = std::chrono::steady_clock::now();
    // Declared outside the block so that the connection stays open, without an answer, while the
    // instance is destroyed.
    MSystemSocket caller;
    {
        Instance closed;
        closed.manager.weeklyExchange.StartIfDue();
        // Waits until the exchange has connected. Otherwise the instance could be gone before
        // there was anything to cancel.
        caller = silent.Accept();
    }
    EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(10));
    EXPECT_TRUE(MPresetExchange(manager, {}).IsDue()) << "it was cancelled, and is tried again";
}
