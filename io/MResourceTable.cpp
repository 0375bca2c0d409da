#include "io/MResourceTable.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "io/MMemoryStream.h"
#include "io/MZLibStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"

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

    MXMLElement index;
    MMemoryStream indexBytes(MData::Refer(bytes + headSize, static_cast<int>(indexSize)));
    MXMLParser::ParseZLibOrPlain(index, indexBytes);

    MList<Resource> found;
    for (const MXMLElement& element : index.GetOrAddSubItem("resources")) {
        if (!IsResource(element))
            continue;
        const std::int64_t offset = element.GetRequiredAttribute("offset").ToInteger();
        const std::int64_t size = element.GetRequiredAttribute("size").ToInteger();
        if (offset < 0 || offset > dataSize || size < 0 || size > dataSize - offset)
            RaiseDamaged();
        found.Add({ element.GetRequiredAttribute("id"), static_cast<int>(headSize + indexSize + offset),
            static_cast<int>(size), element.GetAttribute("compressed").ToInteger() != 0 });
    }
    resources = std::move(found);
    package = newPackage;
}

const MResourceTable::Resource* MResourceTable::Find(const MString& id) const
{
    for (const Resource& resource : resources)
        if (resource.id.EqualsNoCase(id))
            return &resource;
    return nullptr;
}

MData MResourceTable::Get(const MString& id) const
{
    const Resource* resource = Find(id);
    if (resource == nullptr)
        throw MException(Format(Translate("Cannot find requested resource ({0})."), id));
    const unsigned char* bytes = package.Bytes() + resource->offset;
    if (!resource->compressed)
        return MData::Copy(bytes, resource->size);

    MMemoryStream block(MData::Refer(bytes, resource->size));
    MZLibStream plain(block, MZLibStream::Mode::Decompress);
    MMemoryStream result;
    plain.CopyTo(result);
    return result.GetData();
}
