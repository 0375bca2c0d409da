/*
 * Runs the HTTP client against servers on this machine that give prepared replies, and compares
 * what the client reads with what was sent, and the requests that arrived with the exact text
 * expected. Get or Post names the address and the fields, Request then reads the reply header and
 * follows redirects, and the body is read after that. Failures are compared by the message that
 * GetError catches. The address test needs no server.
 */
#include "io/network/MHTTPStream.h"
#include "platform/os/MSystemClock.h"
#include "tests/io/MScriptedServer.h"
#include "tests/io/Support.h"

TEST(MHTTPStream, SendsFieldsInTheAddress)
{
    // The body is 7 bytes, "first" and its line end, so "beyond" must stay unread. The odd
    // spelling and the double blank make sure that header names match in either case and that
    // values are trimmed.
    MScriptedServer server({ "HTTP/1.1 200 OK\r\ncontent-LENGTH:  7\r\n\r\nfirst\r\nbeyond" });
    MHTTPStream page;
    page.Get(MHTTPUrl(server.GetUrl("/a b.php")), { { "cmd", "check" }, { "product", u"X-\u00E9" } });
    EXPECT_TRUE(page.Request());
    EXPECT_EQ(page.GetReply().GetReason(), "OK");
    EXPECT_EQ(page.GetReply().GetHeader("Content-Length"), "7");
    EXPECT_EQ(page.ReadRequiredLine(), "first");
    EXPECT_EQ(page.ReadAllText(), "") << "the server told where the body ends";
    EXPECT_THAT(server.GetRequests(),
        testing::ElementsAre("GET /a%20b.php?cmd=check&product=X%2D%E9 HTTP/1.0\r\nHost: 127.0.0.1:" + server.GetPort()
            + "\r\nConnection: Close\r\n\r\n"));
}

TEST(MHTTPUrl, LeadsToAnotherServerOnlyWhenItSaysSo)
{
    struct Case {
        const char* location;
        const char* target; // empty: refused
    };
    // Port 0 gives 80, but 65616 has to be refused: cut to 16 bits it would become 80 too (65616 -
    // 65536). An address inside a query names no host. For "c?next=..." the last part of /a/b is
    // replaced, and the slashes in the old query don't count, which gives /a/c.
    for (const Case& c : {
             Case{ "HTTP://other:0", "other 80 /" },
             Case{ "//other:65535?a=/b", "other 65535 /?a=/b" },
             Case{ "/login?next=http://other/x", "home 81 /login?next=http://other/x" },
             Case{ "c?next=http://other/x", "home 81 /a/c?next=http://other/x" },
             Case{ "https://other/", "" },
             Case{ "http://other:65616/", "" },
             Case{ "http://home:81@other/", "" },
         }) {
        MString target;
        GetError([&] {
            const MHTTPUrl url = MHTTPUrl("home:81/a/b?from=/d/e").Follow(c.location);
            target = url.host + " " + MString::FromInt64(url.port) + " " + url.path;
        });
        EXPECT_EQ(target, c.target) << c.location;
    }
}

TEST(MHTTPStream, TakesNoFormToAnotherServer)
{
    MScriptedServer other({ "HTTP/1.0 200\r\n\r\n" });
    const std::string moved = "HTTP/1.0 302 Found\r\nLocation: http://127.0.0.1:" + other.GetPort() + "/x\r\n\r\n";
    MScriptedServer first({ moved, moved });
    MHTTPStream page;
    page.Post(MHTTPUrl(first.GetUrl("/")), { { "text", "private" } });
    EXPECT_FALSE(page.Request());
    page.Get(MHTTPUrl(first.GetUrl("/")), { { "text", "private" } });
    EXPECT_TRUE(page.Request());
    EXPECT_THAT(other.GetRequests(), testing::ElementsAre(testing::StartsWith("GET /x HTTP")));
}

TEST(MHTTPStream, WaitsForASlowAnswerButNotInSilence)
{
    MLoopbackServer server;
    // 19 bytes of header and 20 of body at 60 ms each take about 2.3 seconds, so a timeout of 2
    // seconds passes only if it applies to each wait and not to the sum.
    const std::string answer = "HTTP/1.0 200 OK\r\n\r\n" + std::string(20, 'x');
    const std::jthread dripping([&] {
        // Accepts a single caller. Later connections still succeed, since the system completes
        // them for a listening socket, but nobody answers, which is the silence needed below.
        MSystemSocket caller = server.Accept();
        std::array<char, 1000> request;
        std::size_t count = 0;
        caller.Receive(request.data(), request.size(), count, 1000);
        for (std::size_t i = 0, sent = 0; i < answer.size() && !caller.Send(&answer[i], 1, sent, 1000); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(60));
    });
    const MHTTPUrl url("127.0.0.1:" + MString::FromInt64(server.GetPort()));
    int calls = 0;
    MHTTPStream page([&] { ++calls; });
    page.SetTimeout(2000); // less than the answer takes, and more than a busy machine needs for one byte
    page.Get(url);
    EXPECT_TRUE(page.Request());
    EXPECT_EQ(page.ReadAllText().Length(), 20);
    EXPECT_GT(calls, 5) << "a slow answer can't be cancelled";

    page.Get(url);
    page.SetTimeout(100);
    EXPECT_EQ(GetError([&] { page.Request(); }), "The server has not answered in time.");

    MHTTPStream impatient([] { throw MException("Enough"); });
    EXPECT_EQ(GetError([&] {
        impatient.Get(url);
        impatient.Request();
    }),
        "Enough");
}

TEST(MHTTPStream, SendsAFormAgainWhereItIsSentTo)
{
    // From /a/b/c.php, "../x.php" leads to /a/x.php, and "/y" then replaces that path.
    MScriptedServer target({ "HTTP/1.0 302 Found\r\nLocation: ../x.php\r\n\r\n", "HTTP/1.0 301\r\nLocation: /y\r\n\r\n",
        "HTTP/1.0 200\r\n\r\ndone" });
    MHTTPStream page;
    page.Post(MHTTPUrl(target.GetUrl("/a/b/c.php")), { { "name", "a b" }, { "text", u"x&y+1%\u4E2D" } });
    EXPECT_TRUE(page.Request(3));
    EXPECT_EQ(page.ReadAllText(), "done");
    // Blanks and characters beyond ASCII stay as they are, while &, + and % are escaped. The last
    // character has 3 bytes in UTF-8, which makes 26 + 3 = 29.
    const std::string form = "name=a b&text=x%26y%2B1%25\u4E2D";
    EXPECT_THAT(target.GetRequests(),
        testing::ElementsAre(testing::StartsWith("POST /a/b/c.php "), testing::StartsWith("POST /a/x.php "),
            testing::AllOf(testing::StartsWith("POST /y HTTP/1.0\r\nContent-Type: application/x-www-form-urlencoded\r\n"
                                               "Content-Length: 29\r\n"),
                testing::EndsWith("\r\n\r\n" + form))));
}

TEST(MHTTPStream, TellsWhatIsWrong)
{
    struct Case {
        std::string reply;
        const char* error;
    };
    for (const Case& c : {
             Case{ "", "Invalid HTTP reply header." },
             Case{ "nonsense\r\n\r\n", "Invalid HTTP reply header line." },
             Case{ "HTTP/1.0 200 OK\r\nServer: x\r\n", "MHTTPStream reading HTTP reply header." },
             Case{ "HTTP/1.0 200 OK\r\nnonsense\r\n\r\n", "MHTTPStream invalid HTTP reply header line." },
             Case{ std::string(MHTTPReply::maximalBytes + 1, 'H'), "The HTTP reply header is too long." },
             Case{ "HTTP/1.0 200\r\nContent-Length: 9999999999\r\n\r\nx", "The reply of the server is too long." },
             Case{ "HTTP/1.0 302 Found\r\n\r\n", "Requested HTTP header not found." },
             Case{ "HTTP/1.0 200 OK\r\nContent-Length: 9\r\n\r\nshort", "The server has ended the connection." },
         }) {
        MScriptedServer server({ c.reply });
        EXPECT_EQ(GetError([&] {
            MHTTPStream page;
            page.Get(MHTTPUrl(server.GetUrl("")));
            page.Request();
            page.ReadAllText();
        }),
            c.error);
    }

    EXPECT_EQ(GetError([] { MHTTPStream().Get(MHTTPUrl("")); }), "No server has been set.");
    const MString impossible = MString::FromCStringCopy(std::string(64, 'x')); // too long for any name server
    EXPECT_EQ(GetError([&] { MHTTPStream().Get(MHTTPUrl("http://" + impossible + "/")); }),
        "Could not resolve network name \"" + impossible + "\".");
    // Get connects by itself, so the error comes without Request. The test relies on nothing
    // listening at port 1.
    EXPECT_EQ(GetError([] { MHTTPStream().Get(MHTTPUrl("127.0.0.1:1")); }),
        "Could not connect to a TCP server (host 127.0.0.1, port 1, code -1).");
}
