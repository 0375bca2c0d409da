/*
 * Keeps binary data in an element's text as hexadecimal digits, packed with zlib first on request.
 * Storing sends the bytes through the optional compressor and the hexadecimal stream into memory,
 * and the digits become the text; loading runs the same chain backwards. The text doesn't record
 * whether it was packed, so a reader has to pass the same flag as the writer. Whole elements
 * travel this way too, as XML documents.
 */
#include "io/MHexaStream.h"
#include "io/MMemoryStream.h"
#include "io/MZLibStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

#include <algorithm>

void MXMLElement::SetData(MStream& source, bool compress)
{
    // The whole source is stored, wherever it stands; StoreElementAsData passes a stream that has
    // just been written to its end.
    source.Seek(0);
    MMemoryStream digits;
    MHexaStream hexadecimal(digits);
    if (compress) {
        MZLibStream compressed(hexadecimal, MZLibStream::Mode::Compress);
        source.CopyTo(compressed);
        // Must come before the digits are read below, or the end of the packed data would be
        // missing.
        compressed.Finish();
    } else {
        source.CopyTo(hexadecimal);
    }
    text = MString::FromCStringCopy(
        std::string_view(reinterpret_cast<const char*>(digits.GetData().Bytes()), digits.GetData().Size()));
}

void MXMLElement::SetDataFromBuffer(const void* bytes, int count, bool compress)
{
    MMemoryStream source(MData::Refer(bytes, std::max(count, 0)));
    SetData(source, compress);
}

void MXMLElement::GetData(MStream& target, bool compressed) const
{
    const std::int64_t start = target.GetPosition();
    MMemoryStream digits(text.GetNarrowData());
    MHexaStream hexadecimal(digits);
    if (compressed) {
        MZLibStream plain(hexadecimal, MZLibStream::Mode::Decompress);
        plain.CopyTo(target);
    } else {
        hexadecimal.CopyTo(target);
    }
    // LoadElementFromData relies on this, since the parser reads from the stream's current
    // position.
    target.Seek(start);
}

void MXMLElement::GetDataToBuffer(void* buffer, int size, bool compressed) const
{
    MMemoryStream digits(text.GetNarrowData());
    MHexaStream hexadecimal(digits);
    if (!compressed) {
        hexadecimal.Read(buffer, size);
        return;
    }
    MZLibStream plain(hexadecimal, MZLibStream::Mode::Decompress);
    if (plain.Read(buffer, size) < size)
        throw MException("Value doesn't have correct format.");
}

void MXMLElement::StoreElementAsData(const MXMLElement& document, bool compress, MXMLWriter::Form form)
{
    MMemoryStream stream;
    MXMLWriter::Write(document, stream, form);
    SetData(stream, compress);
}

void MXMLElement::LoadElementFromData(MXMLElement& document, bool compressed) const
{
    MMemoryStream stream;
    GetData(stream, compressed);
    MXMLParser::ParseStream(document, stream);
}
