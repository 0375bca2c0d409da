#include "io/network/MHTTPUrl.h"

#include "core/files/MFilePath.h"

MHTTPUrl::MHTTPUrl(const MString& text)
{
    const int scheme = text.FindNoCase("://");
    const MString rest = scheme < 0 ? text : text.Mid(scheme + 3);
    const int slash = rest.Find('/');
    host = rest.Mid(0, slash < 0 ? rest.Length() : slash);
    if (slash >= 0)
        path = rest.Mid(slash);
    const int colon = host.Find(':');
    if (colon >= 0) {
        if (const auto number = static_cast<std::uint16_t>(host.Mid(colon + 1).ToInteger()))
            port = number;
        host = host.Mid(0, colon);
    }
}

MHTTPUrl MHTTPUrl::Follow(const MString& location) const
{
    if (location.FindNoCase("://") >= 0)
        return MHTTPUrl(location);
    MHTTPUrl target = *this;
    target.path = location.Find('/') == 0 ? location : JoinPath(path.Mid(0, path.ReverseFind('/') + 1), location);
    return target;
}
