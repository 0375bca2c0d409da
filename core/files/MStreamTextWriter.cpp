#include "core/files/MStreamTextWriter.h"

#include "core/files/MStream.h"

void MStreamTextWriter::WriteLine(const MString& text)
{
    WriteText(text);
    WriteText("\n");
}

void MStreamTextWriter::Close()
{
    bytes.clear();
    codec.Append(bytes, pending);
    if (!bytes.empty())
        stream.Write(bytes.data(), static_cast<int>(bytes.size()));
    pending.Delete(0, pending.Length()); // keeps its memory
}
