#pragma once

#include "core/text/MString.h"

#include <cstdint>

// The address of a page on a server: "http://host:port/path". Only the host is needed.
struct MHTTPUrl {
    MHTTPUrl() = default;
    // Raises for other schemes, which would be sent in the clear, and for what is no host or port.
    explicit MHTTPUrl(const MString& text);

    // Where a redirection leads from here: another address, a path from the top, or one beside this page.
    MHTTPUrl Follow(const MString& location) const;
    bool IsOnSameServer(const MHTTPUrl& other) const { return host.EqualsNoCase(other.host) && port == other.port; }

    MString host;
    std::uint16_t port = 80;
    MString path = "/"; // begins with "/"
};
