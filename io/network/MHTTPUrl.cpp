#include "io/network/MHTTPUrl.h"

#include "core/MException.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"

#include <algorithm>

namespace {

// The first of the marks in a text, or its end.
int FindMark(const MString& text, std::u16string_view marks)
{
    return static_cast<int>(std::min<std::size_t>(text.ToU16().find_first_of(marks), text.Length()));
}

// Only a "://" before the path, the query and the fragment ends a scheme. -1 without one.
int FindSchemeEnd(const MString& text)
{
    const int end = FindMark(text, u":/?#");
    return text.Mid(end, 3) == "://" ? end : -1;
}

bool IsPort(const MString& text)
{
    return text.Length() <= 5 && text.ToU16().find_first_not_of(u"0123456789") == std::u16string::npos
        && text.ToInteger() <= UINT16_MAX;
}

// Validates a host name, which goes into the request unescaped.
bool IsHost(const MString& text)
{
    const std::u16string characters = text.ToU16();
    return std::all_of(characters.begin(), characters.end(), [](char16_t c) { return c > ' '; });
}

} // namespace

MHTTPUrl::MHTTPUrl(const MString& text)
{
    const int scheme = FindSchemeEnd(text);
    if (scheme >= 0 && !text.Mid(0, scheme).EqualsNoCase("http"))
        throw MException(
            Format("Only \"http\" addresses can be opened, not \"{0}\".", text), MException::NetworkFailure);
    const MString rest = scheme < 0 ? text : text.Mid(scheme + 3);
    const MString server = rest.Mid(0, FindMark(rest, u"/?#"));
    const MString page = rest.Mid(server.Length());
    path = page.Find('/') == 0 ? page : "/" + page;

    host = server.Mid(0, FindMark(server, u":"));
    const MString number = server.Mid(host.Length() + 1);
    if (!IsHost(host) || !IsPort(number))
        throw MException(Format("Invalid address \"{0}\".", text), MException::NetworkFailure);
    if (number.ToInteger() != 0)
        port = static_cast<std::uint16_t>(number.ToInteger());
}

MHTTPUrl MHTTPUrl::Follow(const MString& location) const
{
    if (FindSchemeEnd(location) >= 0)
        return MHTTPUrl(location);
    if (location.Mid(0, 2) == "//")
        return MHTTPUrl("http:" + location);
    MHTTPUrl target = *this;
    const MString page = path.Mid(0, FindMark(path, u"?#"));
    target.path = location.Find('/') == 0 ? location : JoinPath(page.Mid(0, page.ReverseFind('/') + 1), location);
    return target;
}
