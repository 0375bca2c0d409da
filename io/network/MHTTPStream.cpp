#include "io/network/MHTTPStream.h"

#include "core/text/MCharFilter.h"
#include "core/text/PercentEscape.h"
#include "core/text/UTF8.h"

#include <algorithm>

namespace {

// Web servers take the characters up to U+00FF as one byte each. Texts with others go as UTF-8.
std::string GetWebBytes(const MString& text)
{
    const std::u16string characters = text.ToU16();
    if (std::all_of(characters.begin(), characters.end(), [](char16_t c) { return c < 0x100; }))
        return { characters.begin(), characters.end() };
    return ToUTF8(text);
}

std::string EscapePath(const MString& path)
{
    return PercentEscape(GetWebBytes(path), [](char c) { return c > ' '; });
}

std::string EscapeQueryValue(const MString& value)
{
    return PercentEscape(GetWebBytes(value),
        [](char c) { return MCharFilter::AlphaStrictFilter.Accept(static_cast<unsigned char>(c)); });
}

// Escapes only the characters that would be taken for the form's own structure.
std::string EscapeFormValue(const MString& value)
{
    return PercentEscape(ToUTF8(value), [](char c) { return c != '&' && c != '+' && c != '%'; });
}

template <typename EscapeValue>
std::string Join(const MHTTPStream::Fields& fields, EscapeValue&& escapeValue)
{
    std::string joined;
    for (const MAttribute& field : fields) {
        if (!joined.empty())
            joined += '&';
        joined += ToUTF8(field.name) + '=' + escapeValue(field.value);
    }
    return joined;
}

} // namespace

void MHTTPStream::Get(const MHTTPUrl& page, const Fields& fields)
{
    isPost = false;
    query = Join(fields, EscapeQueryValue);
    form.clear();
    Begin(page);
}

void MHTTPStream::Post(const MHTTPUrl& page, const Fields& fields)
{
    isPost = true;
    query.clear();
    form = Join(fields, EscapeFormValue);
    Begin(page);
}

void MHTTPStream::Begin(const MHTTPUrl& page)
{
    url = page;
    reply = {};
    connection.Open(url.host, url.port);
}

void MHTTPStream::Send()
{
    std::string request = (isPost ? "POST " : "GET ") + EscapePath(url.path);
    if (!query.empty())
        request += '?' + query;
    request += " HTTP/1.0\r\n";
    if (isPost)
        request += "Content-Type: application/x-www-form-urlencoded\r\nContent-Length: " + std::to_string(form.size())
            + "\r\n";
    request
        += "Host: " + GetWebBytes(url.host) + ':' + std::to_string(url.port) + "\r\nConnection: Close\r\n\r\n" + form;
    connection.Write(request.data(), static_cast<int>(request.size()));
}

bool MHTTPStream::Request(int redirects)
{
    for (;; --redirects) {
        Send();
        reply.Read(connection);
        delivered = 0;
        if (redirects <= 0 || reply.GetStatus() / 100 != 3)
            return reply.IsSuccess();
        const MHTTPUrl target = url.Follow(reply.GetHeader("Location"));
        if (isPost && !target.IsOnSameServer(url))
            return false;
        url = target;
        query.clear();
        connection.Open(url.host, url.port);
    }
}

int MHTTPStream::Read(void* destination, int count)
{
    const std::int64_t length = reply.GetContentLength();
    if (length >= 0)
        count = static_cast<int>(std::min<std::int64_t>(count, length - delivered));
    if (count <= 0)
        return 0;
    const int read = connection.Read(destination, count);
    delivered += read;
    if (std::max(delivered, length) > maximalBodyBytes)
        throw MException("The reply of the server is too long.", MException::MalformedReply);
    if (read < count && length >= 0)
        throw MException("The server has ended the connection.", MException::NetworkFailure);
    return read;
}
