#pragma once

#include "core/text/MString.h"
#include "platform/os/MSystemSocket.h"

// A machine on the network. Making one asks the name service and waits for it; what fails raises.
struct MNetAddress {
    static MNetAddress FromName(const MString& host); // also takes a dotted address
    static MNetAddress FromNumber(MIPv4Address number); // the machine needn't have a name
    static MNetAddress FromLocalHost();

    MString ToDotted() const; // "127.0.0.1"

    MString hostName; // the official one, also where an alias was asked for
    MIPv4Address number = 0;
};
