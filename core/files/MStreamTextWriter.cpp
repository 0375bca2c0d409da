#include "core/files/MStreamTextWriter.h"

#include "core/files/MStream.h"

void MStreamTextWriter::WriteText(const MString& text)
{
    codec.Append(pending, text);
    if (pending.size() >= 16384)
        Close();
}

void MStreamTextWriter::WriteLine(const MString& text)
{
    WriteText(text);
    WriteText("\n");
}

void MStreamTextWriter::Close()
{
    if (!pending.empty())
        stream.Write(pending.data(), static_cast<int>(pending.size()));
    pending.clear();
}
