#include "tests/support/MLoopbackServer.h"

#include "platform/os/win32/WindowsHeader.h"

MLoopbackServer::MLoopbackServer()
{
    MSystemSocket::StartNetwork();
    listener = static_cast<std::intptr_t>(socket(AF_INET, SOCK_STREAM, IPPROTO_TCP));
    sockaddr_in own = {};
    own.sin_family = AF_INET;
    own.sin_addr.s_addr = htonl(address);
    int size = sizeof(own);
    bind(static_cast<SOCKET>(listener), reinterpret_cast<const sockaddr*>(&own), size);
    listen(static_cast<SOCKET>(listener), 8);
    getsockname(static_cast<SOCKET>(listener), reinterpret_cast<sockaddr*>(&own), &size);
    port = ntohs(own.sin_port);
}

MLoopbackServer::~MLoopbackServer()
{
    closesocket(static_cast<SOCKET>(listener));
}

MSystemSocket MLoopbackServer::Accept()
{
    return MSystemSocket(static_cast<std::intptr_t>(accept(static_cast<SOCKET>(listener), nullptr, nullptr)));
}
