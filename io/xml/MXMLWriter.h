#pragma once

#include "core/text/MString.h"

class MStream;
class MXMLElement;

// Writes an element with everything below it as an XML document. Both forms read back to the same tree.
class MXMLWriter {
public:
    // Indented is for files and the clipboard, where people may look; compact for everything else.
    enum class Form { Compact, Indented };

    static void Write(const MXMLElement& element, MStream& stream, Form form, const MString& encoding = "utf-8");

    // When writing fails, the old file stays as it was.
    static void SaveFile(
        const MXMLElement& element, const MString& path, Form form = Form::Indented, const MString& encoding = "utf-8");
    static void SaveZLib(const MXMLElement& element, MStream& stream, const MString& encoding = "utf-8");
    static void SaveZLibFile(const MXMLElement& element, const MString& path, const MString& encoding = "utf-8");
};
