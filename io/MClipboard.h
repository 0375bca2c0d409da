#pragma once

#include "core/MData.h"
#include "core/MObject.h"
#include "core/text/MString.h"

class MXMLElement;

// Holds one thing at a time: a text, or bytes in a format that programs know by its name ("EqBand"). The window system
// has the real one. For the GUI thread; what fails raises, and so does asking for what isn't there.
class MClipboard : public MObject {
public:
    virtual void SetText(const MString& text) = 0;
    virtual MString GetText() = 0;

    // Setting empty data leaves the clipboard unchanged. GetData may return trailing zeros after the bytes that were
    // set.
    virtual void SetData(const MString& format, const MData& bytes) = 0;
    virtual MData GetData(const MString& format) = 0;

    // Settings are copied and pasted as XML documents.
    void SetDocument(const MString& format, const MXMLElement& element);
    MXMLElement GetDocument(const MString& format);
};
