#include "io/MResourceTable.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "io/MMemoryStream.h"
#include "io/MZLibStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

namespace {

constexpr int headSize = 12;

std::int64_t ReadWord(const unsigned char* bytes)
{
    return bytes[0] | bytes[1] << 8 | bytes[2] << 16 | std::int64_t(bytes[3]) << 24;
}

[[noreturn]] void RaiseDamaged()
{
    throw MException(Translate("The resource package is damaged."), MException::InvalidData);
}

[[noreturn]] void RaiseMissing(const MString& id)
{
    throw MException(Format(Translate("Cannot find requested resource ({0})."), id));
}

bool IsResource(const MXMLElement& element)
{
    return element.GetName().Mid(0, 8).EqualsNoCase("resource");
}

} // namespace

void MResourceTable::Load(const MData& newPackage)
{
    const unsigned char* bytes = newPackage.Bytes();
    if (newPackage.Size() < headSize)
        RaiseDamaged();
    const std::int64_t indexSize = ReadWord(bytes + 4);
    const std::int64_t dataSize = ReadWord(bytes + 8);
    if (headSize + indexSize + dataSize > newPackage.Size())
        RaiseDamaged();

    MXMLElement newIndex("solution");
    MMemoryStream indexBytes(MData::Refer(bytes + headSize, static_cast<int>(indexSize)));
    MXMLParser::ParseZLibOrPlain(newIndex, indexBytes);

    MList<Resource> found;
    for (const MXMLElement& element : newIndex.GetOrAddSubItem("resources")) {
        if (!IsResource(element))
            continue;
        const std::int64_t offset = element.GetRequiredAttribute("offset").ToInteger();
        const std::int64_t size = element.GetRequiredAttribute("size").ToInteger();
        if (offset < 0 || offset > dataSize || size < 0 || size > dataSize - offset)
            RaiseDamaged();
        found.Add({ element.GetRequiredAttribute("id"), static_cast<int>(offset), static_cast<int>(size),
            element.GetAttribute("compressed").ToInteger() != 0 });
    }
    data = MData::Refer(bytes + headSize + indexSize, static_cast<int>(dataSize));
    package = newPackage;
    index = std::move(newIndex);
    resources = std::move(found);
}

void MResourceTable::Save(MStream& stream) const
{
    MMemoryStream compressed;
    MXMLWriter::SaveZLib(index, compressed);
    const MData indexBytes = compressed.GetData();
    const std::int32_t head[] = { 0, indexBytes.Size(), data.Size() };
    stream.Write(head, headSize);
    stream.Write(indexBytes.Bytes(), indexBytes.Size());
    stream.Write(data.Bytes(), data.Size());
}

const MResourceTable::Resource* MResourceTable::Find(const MString& id) const
{
    for (const Resource& resource : resources)
        if (resource.id.EqualsNoCase(id))
            return &resource;
    return nullptr;
}

const MXMLElement& MResourceTable::GetEntry(const MString& id) const
{
    if (const MXMLElement* entries = index.FindSubItem("resources"))
        for (const MXMLElement& element : *entries)
            if (IsResource(element) && element.GetAttribute("id").EqualsNoCase(id))
                return element;
    RaiseMissing(id);
}

MData MResourceTable::Get(const MString& id) const
{
    const Resource* resource = Find(id);
    if (resource == nullptr)
        RaiseMissing(id);
    const unsigned char* bytes = data.Bytes() + resource->offset;
    if (!resource->compressed)
        return MData::Copy(bytes, resource->size);

    MMemoryStream block(MData::Refer(bytes, resource->size));
    MZLibStream plain(block, MZLibStream::Mode::Decompress);
    MMemoryStream result;
    plain.CopyTo(result);
    return result.GetData();
}
