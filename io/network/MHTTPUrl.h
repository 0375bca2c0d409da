#pragma once

#include "core/text/MString.h"

#include <cstdint>

// The address of a page on a server: "http://host:port/path". Only the host is needed.
struct MHTTPUrl {
    MHTTPUrl() = default;
    explicit MHTTPUrl(const MString& text);

    // Where a redirection leads from here: another address, a path from the top, or one beside this page.
    MHTTPUrl Follow(const MString& location) const;

    MString host;
    std::uint16_t port = 80;
    MString path = "/"; // begins with "/"
};
