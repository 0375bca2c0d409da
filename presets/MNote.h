#pragma once

#include "core/text/MString.h"

#include <functional>

class MXMLElement;

// A message from the user to the maker of the program, with a preset if wanted.
class MNote {
public:
    // Raises when there is nothing to send.
    MNote(const MString& subject, const MString& email, const MString& text);

    // SubmitPreset makes a note that offers a preset to all users. Empty fields of the author are left out.
    struct Author {
        MString name;
        MString email;
        MString webSite;
        MString notes;
    };
    static MNote SubmitPreset(
        const MString& subject, const Author& author, const MString& presetName, const MXMLElement& preset);

    // Adds a file to the note, in place of an earlier one. Without a name it isn't sent.
    enum class Encoding { Text, Hexadecimal };
    void Attach(const MString& name, const MString& contents, Encoding encoding);

    // Raises when the server rejects the note, with the server's own message if it gives one. `whileWaiting` is
    // that of MHTTPStream.
    void Send(const MString& url, const std::function<void()>& whileWaiting = {}) const;

private:
    MNote() = default;

    MString subject;
    MString email;
    MString text;
    MString attachmentName;
    MString attachment;
    Encoding attachmentEncoding = Encoding::Text;
};
