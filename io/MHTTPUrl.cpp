#include "io/MHTTPUrl.h"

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
    if (location.Find('/') == 0) {
        target.path = location;
        return target;
    }
    MString folder = path.Mid(0, path.ReverseFind('/'));
    MString page = location;
    while (page.Mid(0, 3) == "../") {
        page = page.Mid(3);
        folder = folder.Mid(0, std::max(folder.ReverseFind('/'), 0));
    }
    target.path = folder + "/" + page;
    return target;
}
