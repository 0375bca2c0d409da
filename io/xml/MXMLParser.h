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
    // An element takes thirty times the memory of its shortest text.
    static constexpr int mostElements = 1'000'000;

    // What follows the root's end. Whoever writes the document back refuses it, or it would be lost.
    enum class Rest { Unread, Refused };

    static bool ParseStream(MXMLElement& element, MStream& stream, Rest rest = Rest::Unread);
    static bool ParseFile(MXMLElement& element, const MString& path);
    // Documents as they stand and zlib-compressed ones, from the stream's present position on.
    static bool ParseZLibOrPlain(MXMLElement& element, MStream& stream);
    // For callers to whom blanks are no document.
    [[noreturn]] static void ThrowNoElements();

private:
    class Builder;
};
