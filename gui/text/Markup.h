#pragma once

#include "core/text/MString.h"

// Escapes a text so that markup shows it literally. Whatever users, files or hosts have named goes through here before
// it becomes part of styled text: "I <3 you" is a name, and no broken tag.
MString EscapeMarkup(const MString& text);

// Turns the tags of help texts into HTML. It doesn't parse: tags with attributes, and all others, stay as they are.
MString MSTMLToHTML(MString markup);
