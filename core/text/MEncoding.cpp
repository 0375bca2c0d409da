#include "core/text/MEncoding.h"

#include "core/MException.h"
#include "core/files/MStream.h"
#include "core/text/CodePage.h"
#include "core/text/MFormat.h"
#include "core/text/UTF8.h"

#include <algorithm>

namespace {

class ASCIICodec final : public MEncoding::Codec {
public:
    MString GetName() const override { return "ascii"; }
    MString Decode(std::span<const unsigned char> bytes) const override
    {
        const auto end = std::find(bytes.begin(), bytes.end(), 0);
        return MString(std::u16string(bytes.begin(), end));
    }
    // A text that stands alone has to be readable as ASCII, so it loses its accents.
    MData Encode(const MString& text, bool terminated) const override
    {
        const MData bytes = text.GetNarrowData(terminated);
        return MData::Copy(bytes.Bytes(), bytes.Size());
    }
    // Documents keep their accents, which Decode reads back.
    void Append(std::string& bytes, const MString& text) const override
    {
        for (int i = 0; i < text.Length(); ++i)
            bytes += static_cast<char>(text[i]);
    }
};

class UTF8Codec final : public MEncoding::Codec {
public:
    MString GetName() const override { return "utf8"; }
    MString Decode(std::span<const unsigned char> bytes) const override { return FromUTF8(bytes); }
    void Append(std::string& bytes, const MString& text) const override { AppendUTF8(bytes, text); }
};

// Little-endian; streams begin with the byte order mark, single texts don't.
class UTF16Codec final : public MEncoding::Codec {
public:
    MString GetName() const override { return "utf16"; }
    int GetUnitSize() const override { return 2; }
    MString Decode(std::span<const unsigned char> bytes) const override
    {
        std::u16string text;
        for (std::size_t i = 0; i + 1 < bytes.size() && (bytes[i] || bytes[i + 1]); i += 2)
            text += static_cast<char16_t>(bytes[i] | bytes[i + 1] << 8);
        return MString(text);
    }
    void Append(std::string& bytes, const MString& text) const override
    {
        const MData units = text.GetUTF16Data();
        bytes.append(reinterpret_cast<const char*>(units.Bytes()), units.Size());
    }
    void ReadHeader(MStream& stream) const override
    {
        unsigned char mark[2];
        stream.ReadRequired(mark, 2);
        if (mark[0] != 0xFF || mark[1] != 0xFE)
            throw MException("Invalid UTF8 header.");
    }
    void WriteHeader(MStream& stream) const override { stream.Write("\xFF\xFE", 2); }
};

class TableCodec final : public MEncoding::Codec {
public:
    constexpr explicit TableCodec(const CodePage& page)
        : page(page)
    {
    }
    MString GetName() const override { return page.names[0]; }
    MString Decode(std::span<const unsigned char> bytes) const override
    {
        std::u16string text;
        for (const unsigned char byte : bytes) {
            if (byte == 0)
                break;
            text += byte < 0x80 ? byte : page.upperHalf[byte - 0x80];
        }
        return MString(text);
    }
    void Append(std::string& bytes, const MString& text) const override
    {
        for (int i = 0; i < text.Length(); ++i) {
            const auto found = std::find(page.upperHalf.begin(), page.upperHalf.end(), text[i]);
            if (text[i] < 0x80)
                bytes += static_cast<char>(text[i]);
            else if (found != page.upperHalf.end())
                bytes += static_cast<char>(0x80 + (found - page.upperHalf.begin()));
        }
    }

private:
    const CodePage& page;
};

// Null for an unknown name. A list of names would be gone when a host closes its plugins while the process ends.
const MEncoding::Codec* FindCodec(const MString& name)
{
    static constexpr ASCIICodec ascii;
    static constexpr UTF8Codec utf8;
    static constexpr UTF16Codec utf16;
    static constexpr auto tables = []<std::size_t... Index>(std::index_sequence<Index...>) {
        return std::array{ TableCodec(codePages[Index])... };
    }(std::make_index_sequence<codePageCount>());

    const auto isOneOf = [&](auto... names) { return (name.EqualsNoCase(names) || ...); };
    if (isOneOf("utf8", "utf-8"))
        return &utf8;
    if (isOneOf("utf16", "utf-16"))
        return &utf16;
    if (name.IsEmpty())
        return &ascii;
    for (int i = 0; i < codePageCount; ++i)
        for (const char* known : codePages[i].names)
            if (known != nullptr && name.EqualsNoCase(known))
                return &tables[i];
    return nullptr;
}

} // namespace

MData MEncoding::Codec::Encode(const MString& text, bool terminated) const
{
    std::string bytes;
    Append(bytes, text);
    bytes.append(terminated ? GetUnitSize() : 0, '\0');
    return MData::Copy(bytes.data(), static_cast<int>(bytes.size()));
}

const MEncoding::Codec& MEncoding::GetCodec(const MString& name)
{
    const Codec* found = FindCodec(name);
    if (found == nullptr)
        throw MException(Format("No codec found for encoding {0}.", name));
    return *found;
}
