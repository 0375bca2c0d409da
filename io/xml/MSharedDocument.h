#pragma once

#include "io/xml/MXMLElement.h"

#include <functional>

// A document in a file that several instances and programs read and change at the same time, without losing what the
// others wrote. Files are read whether they are compressed or not.
class MSharedDocument {
public:
    enum class Form { Indented, Compressed }; // the form in which the file is written

    MSharedDocument(MString path, MString rootName, Form form = Form::Indented);

    // Gives an empty root element when the file is missing or damaged. Raises when it exists but can't be read.
    MXMLElement Load() const;

    // Reads the file, calls `change` on its root and replaces the file, all under the file's lock. When the change or
    // the writing raises, the old file stays. A damaged file is kept beside the new one, with ".damaged" appended to
    // its name.
    void Change(const std::function<void(MXMLElement& root)>& change) const;

private:
    bool Read(MXMLElement& root) const;

    MString path;
    MString rootName;
    Form form;
};
