#pragma once

#include "core/MData.h"
#include "core/MList.h"
#include "io/xml/MXMLElement.h"

class MStream;

// Named blocks of bytes out of one package, as it is built into the library and as style files (".mrf") hold it: three
// little-endian words (one without meaning, the sizes of the index and of the data), the index, and the data.
//
// The index is an XML document, plain or compressed: <solution><resources><resource id="logo" offset="0" size="4140"/>
// and so on. The attribute compressed="1" marks a block that is a zlib stream.
class MResourceTable {
public:
    // Replaces the table's contents with those of a package. A package that is cut short, or whose index points outside
    // of its data, raises and changes nothing.
    void Load(const MData& package);
    // Writes the table as a package with a compressed index; the data stays as it was loaded.
    void Save(MStream& stream) const;

    // The package's index document, which may hold more than the list of resources.
    const MXMLElement& GetIndex() const { return index; }
    MXMLElement& GetIndex() { return index; }
    // A resource's own element in the index, for its further attributes. Raises when there is none.
    const MXMLElement& GetEntry(const MString& id) const;

    // Ids are compared without regard to case; of two equal ones the first counts. Get decompresses compressed blocks.
    bool Has(const MString& id) const { return Find(id) != nullptr; }
    MData Get(const MString& id) const; // raises when there is none

private:
    struct Resource {
        MString id;
        int offset = 0; // in the data
        int size = 0;
        bool compressed = false;
    };
    const Resource* Find(const MString& id) const;

    MData package;
    MData data; // refers into the package
    MXMLElement index{ "solution" };
    MList<Resource> resources;
};
