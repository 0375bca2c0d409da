/*
 * Builds a message from the user's text or from a preset, and posts it as a form. The public
 * constructor refuses an empty text, while SubmitPreset starts from the private one and writes the
 * text itself. Send changes nothing in the note, so a failed note can be sent again.
 */
#include "presets/MNote.h"

#include "core/text/MFormat.h"
#include "io/MMD5Stream.h"
#include "io/MMemoryStream.h"
#include "io/network/MHTTPStream.h"
#include "io/xml/MXMLWriter.h"
#include "platform/os/MSystemClock.h"

namespace {

// Lets the server tell the program's forms from those of strangers. The server knows the same number.
MString GetAuthentication()
{
    constexpr int multiplier = 48611;
    return MString::FromInt64(MSystemClock::GetUtc().year * multiplier);
}

} // namespace

MNote::MNote(const MString& subject, const MString& email, const MString& text)
    : subject(subject)
    , email(email)
    , text(text)
{
    if (text.IsEmpty())
        throw MException("You did not specify any note.");
}

MNote MNote::SubmitPreset(
    const MString& subject, const Author& author, const MString& presetName, const MXMLElement& preset)
{
    MNote note;
    note.subject = subject;
    note.email = author.email;
    note.text = "TESTING PRESET\n";
    // Adds a line only for a filled field: an author with just a name gives the heading and one
    // "Name: " line.
    const auto addLine = [&](const char* label, const MString& value) {
        if (!value.IsEmpty())
            note.text += label + value + "\n";
    };
    addLine("Name: ", author.name);
    addLine("E-mail: ", author.email);
    addLine("WWW: ", author.webSite);
    addLine("Notes: ", author.notes);

    MMemoryStream document;
    MXMLWriter::Write(preset, document, MXMLWriter::Form::Indented);
    // The preset travels as indented XML in hexadecimal digits, so Send has to be told the
    // encoding to choose the matching field.
    note.Attach(presetName, document.ReadAsHex(true), Encoding::Hexadecimal);
    return note;
}

void MNote::Attach(const MString& name, const MString& contents, Encoding encoding)
{
    attachmentName = name;
    attachment = contents;
    attachmentEncoding = encoding;
}

void MNote::Send(const MString& url, const std::function<void()>& whileWaiting) const
{
    MMD5Stream digest;
    // The digest covers the number, the subject and the email, joined in this order. Another order
    // would give another hash.
    const MData signedText = (GetAuthentication() + subject + email).GetNarrowData();
    digest.Write(signedText.Bytes(), signedText.Size());
    digest.Finish();

    MHTTPStream::Fields form{ { "email", email }, { "text", text }, { "subject", subject },
        { "hash", digest.GetDigestHex() } };
    // The name alone decides whether an attachment is sent, even if its contents are empty. The
    // field's name tells the server which encoding was used.
    if (!attachmentName.IsEmpty()) {
        form.Add({ "attachementname", attachmentName });
        form.Add({ attachmentEncoding == Encoding::Hexadecimal ? "attachementhex" : "attachement", attachment });
    }

    constexpr int maximalAnswer = 1000; // characters of a message that a window can show
    MHTTPStream page(whileWaiting);
    page.Post(MHTTPUrl(url), form);
    const bool accepted = page.Request();
    // The answer is read even when Request has failed, because the server's own message goes
    // before the general one below. An answer of 5000 characters is cut to 1000.
    const MString answer = page.ReadAllText().Mid(0, maximalAnswer);
    // Any text in the answer counts as a rejection, even when Request succeeded. Only an empty
    // answer to an accepted request lets Send return normally.
    if (!answer.IsEmpty())
        throw MException(answer);
    if (!accepted)
        throw MException(Format("The server has refused the message ({0} {1}).", page.GetReply().GetStatus(),
                             page.GetReply().GetReason()),
            MException::NetworkFailure);
}
