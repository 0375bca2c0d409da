#include "io/MClipboard.h"

#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

void MClipboard::SetDocument(const MString& format, const MXMLElement& element)
{
    MMemoryStream stream;
    MXMLWriter::Write(element, stream, MXMLWriter::Form::Indented);
    SetData(format, stream.GetData());
}

MXMLElement MClipboard::GetDocument(const MString& format)
{
    MMemoryStream stream(GetData(format));
    MXMLElement element;
    MXMLParser::ParseStream(element, stream);
    return element;
}
