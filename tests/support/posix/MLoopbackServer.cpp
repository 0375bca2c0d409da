#include "tests/support/MLoopbackServer.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

MLoopbackServer::MLoopbackServer()
{
    listener = static_cast<std::intptr_t>(socket(AF_INET, SOCK_STREAM, IPPROTO_TCP));
    sockaddr_in own = {};
    own.sin_family = AF_INET;
    own.sin_addr.s_addr = htonl(address);
    socklen_t size = sizeof(own);
    bind(static_cast<int>(listener), reinterpret_cast<const sockaddr*>(&own), size);
    listen(static_cast<int>(listener), 8);
    getsockname(static_cast<int>(listener), reinterpret_cast<sockaddr*>(&own), &size);
    port = ntohs(own.sin_port);
}

MLoopbackServer::~MLoopbackServer()
{
    close(static_cast<int>(listener));
}

MSystemSocket MLoopbackServer::Accept()
{
    return MSystemSocket(static_cast<std::intptr_t>(accept(static_cast<int>(listener), nullptr, nullptr)));
}
