/*
 * Sends notes to a scripted server and compares the raw requests, and the errors thrown for its
 * replies, with fixed texts. The server hands out its prepared replies in order, one for each
 * Send, and keeps the requests so that they can be checked afterwards.
 */
#include "presets/MNote.h"
#include "platform/os/MSystemClock.h"
#include "tests/io/MScriptedServer.h"
#include "tests/io/Support.h"

TEST(MNote, IsSentOnlyWhenTheServerTakesIt)
{
    EXPECT_EQ(GetError([] { MNote("Opinion", "a@b.c", ""); }), "You did not specify any note.");
    const MNote note("Opinion", "a@b.c", "Fine");
    MSystemClock::Reading clock{};
    // The request ends in a hash that is compared with a constant, so the clock is pinned before
    // the first Send.
    clock.utc.year = 2026;
    MSystemClock::Replace(&clock);

    MScriptedServer server(
        { "HTTP/1.0 200 OK\r\n\r\n", "HTTP/1.0 200 OK\r\n\r\nToo long\r\n", "HTTP/1.0 500 Broken\r\n\r\n" });
    EXPECT_EQ(GetError([&] { note.Send(server.GetUrl("/submitnoteprog.php")); }), "");
    // Status 200 alone is no success: a body is thrown as the error, its line end reduced to a
    // plain newline.
    EXPECT_EQ(GetError([&] { note.Send(server.GetUrl("/")); }), "Too long\n");
    EXPECT_EQ(GetError([&] { note.Send(server.GetUrl("/")); }), "The server has refused the message (500 Broken).");
    MSystemClock::Replace(nullptr);
    EXPECT_THAT(server.GetRequests()[0],
        testing::EndsWith("\r\n\r\nemail=a@b.c&text=Fine&subject=Opinion&hash=D898BC06F3BCAC184940AF82ED752688"));
}

TEST(MNote, CarriesAPreset)
{
    MScriptedServer server({ "HTTP/1.0 200 OK\r\n\r\n" });
    MXMLElement preset("preset");
    MNote::SubmitPreset("Preset", { {}, "a@b.c", {}, "Loud" }, "My preset", preset).Send(server.GetUrl("/"));
    EXPECT_THAT(server.GetRequests()[0],
        testing::AllOf(testing::HasSubstr("&text=TESTING PRESET\nE-mail: a@b.c\nNotes: Loud\n&subject="),
            testing::HasSubstr("&attachementname=My preset&attachementhex=3C3F786D6C")));
}

TEST(MNote, CarriesATextFile)
{
    MScriptedServer server({ "HTTP/1.0 200 OK\r\n\r\n" });
    MNote note("Error", "", "See the log.");
    // An ampersand separates the fields of the form, so the one in the text has to arrive as %26.
    note.Attach("log", "a&b", MNote::Encoding::Text);
    note.Send(server.GetUrl("/"));
    EXPECT_THAT(server.GetRequests()[0], testing::EndsWith("&attachementname=log&attachement=a%26b"));
}
