#pragma once

#include "core/text/MString.h"
#include "tests/support/MLoopbackServer.h"

#include <string>
#include <thread>
#include <vector>

// Answers one caller after another with the given replies and remembers what each one asked.
class MScriptedServer {
public:
    explicit MScriptedServer(std::vector<std::string> replies)
        : thread([this, replies = std::move(replies)] {
            for (const std::string& reply : replies)
                Answer(reply);
        })
    {
    }
    ~MScriptedServer() { thread.join(); }

    MString GetUrl(const MString& path) const
    {
        return "http://127.0.0.1:" + MString::FromInt64(server.GetPort()) + path;
    }
    std::string GetPort() const { return std::to_string(server.GetPort()); }
    // Waits until all replies are given.
    const std::vector<std::string>& GetRequests()
    {
        thread.join();
        thread = std::thread([] {});
        return requests;
    }

private:
    void Answer(const std::string& reply)
    {
        MSystemSocket caller = server.Accept();
        std::string request;
        char bytes[1000];
        std::size_t count = 1;
        while (count > 0 && !IsComplete(request) && !caller.Receive(bytes, sizeof(bytes), count, 10'000))
            request.append(bytes, count);
        requests.push_back(request);
        caller.Send(reply.data(), reply.size(), count, 10'000);
    }

    static bool IsComplete(const std::string& request)
    {
        const std::size_t end = request.find("\r\n\r\n");
        const std::size_t length = request.find("Content-Length: ");
        return end != request.npos
            && (length == request.npos || request.size() == end + 4 + std::stoul(request.substr(length + 16)));
    }

    MLoopbackServer server;
    std::vector<std::string> requests;
    std::thread thread;
};
