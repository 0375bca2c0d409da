/*
 * Feeds arbitrary bytes to the reply header, to the following of its Location from a fixed address
 * and to the reading of the body; an MException is a normal outcome.
 */
#include "io/MMemoryStream.h"
#include "io/network/MHTTPReply.h"
#include "io/network/MHTTPUrl.h"

// Whatever a server may answer.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    try {
        MMemoryStream stream(MData::Refer(data, static_cast<int>(size)));
        MHTTPReply reply;
        reply.Read(stream);
        MHTTPUrl("http://host:1/a/b").Follow(reply.GetHeader("Location"));
        stream.ReadAllText();
    } catch (const MException&) {
    }
    return 0;
}
