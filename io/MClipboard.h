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

    // No bytes leave the clipboard as it is. Zeros may follow the bytes that come back.
    virtual void SetData(const MString& format, const MData& bytes) = 0;
    virtual MData GetData(const MString& format) = 0;

    // Settings travel as the document that they store themselves into.
    void SetDocument(const MString& format, const MXMLElement& element);
    MXMLElement GetDocument(const MString& format);
};
