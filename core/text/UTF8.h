#pragma once

#include "core/text/MString.h"

#include <span>
#include <string>

// Encodes as UTF-8. Unpaired surrogates are left out.
void AppendUTF8(std::string& bytes, std::u16string_view text);
void AppendUTF8(std::string& bytes, const MString& text);
std::string ToUTF8(const MString& text);

// Whether there are only characters from 1 to 127, which are the same in nearly every encoding.
bool IsASCII(std::string_view bytes);

// Decodes UTF-8 up to the first zero byte. A broken sequence gives U+0001, a stray continuation byte nothing. Byte
// order marks are dropped wherever they stand.
MString FromUTF8(std::span<const unsigned char> bytes);
