/*
 * Hands out a text's characters as bytes, narrow, UTF-16 or UTF-8. A form the text already has is
 * referred to without copying, and other forms are built in new data. `terminated` counts as 1 in
 * the lengths.
 */
#include "core/MData.h"
#include "core/text/BaseLetter.h"
#include "core/text/MString.h"
#include "core/text/UTF8.h"

MData MString::GetNarrowData(bool terminated) const
{
    if (IsLiteral())
        return MData::Refer(text, length + terminated);
    MData data(length + terminated);
    unsigned char* bytes = data.MakeWritable();
    for (int i = 0; i < length; ++i)
        bytes[i] = static_cast<unsigned char>(GetBaseLetter((*this)[i]));
    return data;
}

MData MString::GetUTF16Data(bool terminated) const
{
    // In bytes: "ab" with its terminator takes (2 + 1) * 2 = 6.
    const int size = (length + terminated) * static_cast<int>(sizeof(char16_t));
    if (!IsLiteral())
        return MData::Refer(text, size);
    MData data(size);
    unsigned char* bytes = data.MakeWritable();
    for (int i = 0; i < length; ++i)
        bytes[2 * i] = static_cast<unsigned char>(Narrow()[i]);
    return data;
}

MData MString::ToUTF8Data(bool terminated) const
{
    const std::string bytes = ToUTF8(*this);
    // c_str() guarantees a 0 after the last byte, so the terminator can be copied along.
    return MData::Copy(bytes.c_str(), static_cast<int>(bytes.size()) + terminated);
}
