#pragma once

#include "io/network/MHTTPReply.h"
#include "io/network/MHTTPUrl.h"
#include "io/network/MTCPClient.h"

#include <algorithm>
#include <string>

// One request to a web server, and the body of its reply as a stream:
//
//     MHTTPStream page;
//     page.Get(url, fields);
//     if (page.Request())
//         MString line = page.ReadRequiredLine();
class MHTTPStream : public MStream {
public:
    using Fields = MList<MAttribute>;

    static constexpr int maximalBodyBytes = 32 << 20;

    MHTTPStream() = default;
    // The function is called ten times a second, from the connecting to the last byte. What it raises ends the request.
    explicit MHTTPStream(std::function<void()> whileWaiting) { connection.whileWaiting = std::move(whileWaiting); }

    // Connects to the server. Fields of a Get travel in the address, those of a Post as a form.
    void Get(const MHTTPUrl& page, const Fields& fields = {});
    void Post(const MHTTPUrl& page, const Fields& fields = {});

    // Sends the request and reads the reply up to its body. Up to `redirects` redirections are followed; a form is sent
    // again, but never to another server. True when the server has answered with success.
    bool Request(int redirects = 1);

    const MHTTPReply& GetReply() const { return reply; }
    // Sets for how long the server may be silent.
    void SetTimeout(int milliseconds) { connection.timeLimit = milliseconds; }

    // Reads the body. Raises when it ends before the announced length, or exceeds maximalBodyBytes.
    int Read(void* destination, int count) override;
    std::int64_t GetSize() override { return std::max<std::int64_t>(reply.GetContentLength(), 0); }

private:
    void Begin(const MHTTPUrl& page);
    void Send();

    MTCPClient connection;
    MHTTPUrl url;
    std::string query;
    std::string form;
    bool isPost = false;
    MHTTPReply reply;
    std::int64_t delivered = 0;
};
