#include "core/MException.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

#include <cstdlib>

namespace {

// A document that can be read can be written, and the second reading finds as much as the first. (Characters that no
// document can hold may be lost before.)
void CheckSavable(const MXMLElement& element)
{
    int previousSize = 0;
    MXMLElement read = element;
    for (int round = 0; round < 3; ++round) {
        MMemoryStream stream;
        MXMLWriter::Write(read, stream, MXMLWriter::Form::Compact);
        if (round == 2 && stream.GetSize() != previousSize)
            std::abort();
        previousSize = static_cast<int>(stream.GetSize());
        stream.Seek(0);
        MXMLParser::ParseStream(read, stream);
    }
}

} // namespace

// Documents as hosts and presets hand them over: plain, compressed, or in the text of another element.
extern "C" int LLVMFuzzerTestOneInput(const unsigned char* data, std::size_t size)
{
    const int count = static_cast<int>(size);
    MXMLElement element;
    bool isRead = false;
    try {
        MMemoryStream stream(MData::Refer(data, count));
        isRead = MXMLParser::ParseZLibOrPlain(element, stream);
    } catch (const MException&) {
    }
    if (isRead)
        CheckSavable(element);

    const MXMLElement holder("h", MString::FromCStringCopy({ reinterpret_cast<const char*>(data), size }));
    for (bool compressed : { false, true })
        try {
            holder.LoadElementFromData(element, compressed);
        } catch (const MException&) {
        }
    return 0;
}
