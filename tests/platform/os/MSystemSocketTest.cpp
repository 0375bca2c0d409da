#include "platform/os/MSystemSocket.h"

#include "tests/support/MLoopbackServer.h"

#include <gtest/gtest.h>
#include <thread>

TEST(MSystemSocket, TellsDataSilenceAndTheEndApart)
{
    MLoopbackServer server;
    MSystemSocket client;
    ASSERT_FALSE(client.Connect(MLoopbackServer::address, server.GetPort(), 5000));
    MSystemSocket peer = server.Accept();

    // More than the system buffers, so that sending has to wait for the receiver.
    const std::string text(4'000'000, 'x');
    std::thread sender([&] {
        std::size_t sent = 0;
        EXPECT_FALSE(client.Send(text.data(), text.size(), sent, 5000));
        EXPECT_EQ(sent, text.size());
    });
    std::string block(100'000, '\0');
    std::size_t total = 0, received = 0;
    while (total < text.size()) {
        ASSERT_FALSE(peer.Receive(block.data(), block.size(), received, 5000));
        total += received;
    }
    sender.join();

    EXPECT_EQ(client.Receive(block.data(), 1, received, 30), std::errc::timed_out);
    peer = MSystemSocket();
    EXPECT_FALSE(client.Receive(block.data(), 1, received, 5000));
    EXPECT_EQ(received, 0u) << "the peer has closed";
}

TEST(MSystemSocket, StopsSendingToADeafPeer)
{
    MLoopbackServer server;
    MSystemSocket client;
    ASSERT_FALSE(client.Connect(MLoopbackServer::address, server.GetPort(), 5000));
    MSystemSocket peer = server.Accept();
    const std::string text(50'000'000, 'x');
    std::size_t sent = 0;
    EXPECT_EQ(client.Send(text.data(), text.size(), sent, 50), std::errc::timed_out);
    EXPECT_LT(sent, text.size());
}

TEST(MSystemSocket, ReportsWhatItCannotReach)
{
    MIPv4Address address = 0;
    EXPECT_FALSE(MSystemSocket::Resolve("127.0.0.1", address));
    EXPECT_EQ(address, MLoopbackServer::address);
    if (!MSystemSocket::Resolve("localhost", address)) { // a bare machine knows no names at all
        EXPECT_EQ(address, MLoopbackServer::address);
    }
    const std::string impossible(64, 'x'); // longer than names may be, so that no server is asked
    EXPECT_TRUE(MSystemSocket::Resolve(impossible, address));

    constexpr std::uint16_t unused = 1; // unlike the free ports that the system hands out, it stays unused
    MSystemSocket client;
    const std::error_code error = client.Connect(MLoopbackServer::address, unused, 5000);
    EXPECT_TRUE(error);
    EXPECT_NE(error, std::errc::timed_out) << "refused at once";
    EXPECT_FALSE(client.IsOpen());

    std::size_t received = 0;
    char byte;
    EXPECT_TRUE(client.Receive(&byte, 1, received, 5000)) << "not connected";
}
