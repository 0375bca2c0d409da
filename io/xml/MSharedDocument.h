#pragma once

#include "io/xml/MXMLElement.h"

#include <functional>

// A document in a file that several instances and programs read and change at the same time, without losing what the
// others wrote. Files are read whether they are compressed or not.
class MSharedDocument {
public:
    enum class Form { Indented, Compressed }; // as it is written

    MSharedDocument(MString path, MString rootName, Form form = Form::Indented);

    // A file that is missing or damaged is an empty root. Raises when there is one that can't be read.
    MXMLElement Load() const;

    // Reads the file, has it changed and replaces it, all under the file's lock. When the change or the writing raises,
    // the old file stays. A damaged one is kept beside the new one, with ".damaged" behind its name.
    void Change(const std::function<void(MXMLElement& root)>& change) const;

private:
    bool Read(MXMLElement& root) const;

    MString path;
    MString rootName;
    Form form;
};
