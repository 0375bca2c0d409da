#pragma once

#include "core/text/MString.h"

#include <cstdint>

// The address of a page on a server: "http://host:port/path". Only the host is needed.
struct MHTTPUrl {
    MHTTPUrl() = default;
    // Raises for any scheme but "http" (an "https" request would go out unencrypted), and for an invalid host or port.
    explicit MHTTPUrl(const MString& text);

    // Resolves the location of a redirection: a full address, an absolute path, or a path relative to this page.
    MHTTPUrl Follow(const MString& location) const;
    bool IsOnSameServer(const MHTTPUrl& other) const { return host.EqualsNoCase(other.host) && port == other.port; }

    MString host;
    std::uint16_t port = 80;
    MString path = "/"; // begins with "/"
};
