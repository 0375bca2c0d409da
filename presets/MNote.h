#pragma once

#include "core/text/MString.h"

class MXMLElement;

// A message from the user to the maker of the program, with a preset if wanted.
class MNote {
public:
    // Raises when there is nothing to send.
    MNote(const MString& subject, const MString& email, const MString& text);

    // A preset for everyone, with what its author tells; empty parts are left out.
    struct Author {
        MString name;
        MString email;
        MString webSite;
        MString notes;
    };
    static MNote SubmitPreset(
        const MString& subject, const Author& author, const MString& presetName, const MXMLElement& preset);

    // Raises when the server doesn't take it, with the server's own words if it has any.
    void Send(const MString& url) const;

private:
    MNote() = default;

    MString subject;
    MString email;
    MString text;
    MString attachmentName;
    MString attachment; // in hexadecimal digits
};
