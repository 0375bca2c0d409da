#pragma once

#include "core/MException.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "tests/support/PrintText.h"

#include <gmock/gmock.h>
#include <string>
#include <string_view>

inline std::string GetBytes(const MMemoryStream& stream)
{
    return { reinterpret_cast<const char*>(stream.GetData().Bytes()), std::size_t(stream.GetData().Size()) };
}

// Refers to the bytes without copying them; they have to outlive whatever reads them.
inline MData Refer(std::string_view bytes)
{
    return MData::Refer(bytes.data(), static_cast<int>(bytes.size()));
}

inline MXMLElement Parse(std::string_view text)
{
    MMemoryStream stream(Refer(text));
    MXMLElement element;
    MXMLParser::ParseStream(element, stream);
    return element;
}

// Writes the document on one line, without its declaration.
inline std::string Write(const MXMLElement& element, MXMLWriter::Form form = MXMLWriter::Form::Compact)
{
    MMemoryStream stream;
    MXMLWriter::Write(element, stream, form);
    std::string text = GetBytes(stream);
    text.erase(0, text.find('\n') + 1);
    if (form == MXMLWriter::Form::Compact)
        std::erase(text, '\n');
    return text;
}

// Runs the body and returns the message of the error that it raises; empty when it raises none.
template <typename Body>
MString GetError(Body&& body)
{
    try {
        body();
        return {};
    } catch (const MException& exception) {
        return exception.GetMessage();
    }
}
