#pragma once

#include "core/text/MString.h"

class MStream;
class MXMLElement;

// Reads XML documents into elements. What the element held before is gone, also after an error, which raises.
//
// Each element gets one text: all its pieces with their runs of blanks as one. The results are false when the input
// holds nothing but blanks; the element is empty then.
class MXMLParser {
public:
    // Bounds the memory that a document can claim: an element takes thirty times the size of its shortest markup.
    static constexpr int maximalElements = 1'000'000;

    // The treatment of input after the root element. Callers that write the document back refuse it, as it would be
    // lost.
    enum class Rest { Unread, Refused };

    static bool ParseStream(MXMLElement& element, MStream& stream, Rest rest = Rest::Unread);
    static bool ParseFile(MXMLElement& element, const MString& path);
    // Parses a plain or a zlib-compressed document, from the stream's current position on.
    static bool ParseZLibOrPlain(MXMLElement& element, MStream& stream);
    // Raises the error for input without elements, for callers that don't accept blank input.
    [[noreturn]] static void ThrowNoElements();

private:
    class Builder;
};
