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

    // Connects to the server. Fields of a Get travel in the address, those of a Post as a form.
    void Get(const MHTTPUrl& page, const Fields& fields = {});
    void Post(const MHTTPUrl& page, const Fields& fields = {});

    // Sends the request and reads the reply up to its body. Up to `redirects` redirections are followed; a form is sent
    // again, but never to another server. True when the server has answered with success.
    bool Request(int redirects = 1);

    const MHTTPReply& GetReply() const { return reply; }
    // Sets the time limit for the whole exchange, from Get or Post to the last byte of the body.
    void SetTimeout(int milliseconds) { timeout = milliseconds; }

    // Reads the body. Raises when it ends before the announced length, or exceeds maximalBodyBytes.
    int Read(void* destination, int count) override;
    std::int64_t GetSize() override { return std::max<std::int64_t>(reply.GetContentLength(), 0); }

private:
    void Begin(const MHTTPUrl& page);
    void Send();

    MTCPClient connection;
    int timeout = MTCPClient::usualTimeLimit;
    MHTTPUrl url;
    std::string query;
    std::string form;
    bool isPost = false;
    MHTTPReply reply;
    std::int64_t delivered = 0;
};
