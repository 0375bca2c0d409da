#pragma once

#include "core/MData.h"
#include "core/MList.h"
#include "core/text/MString.h"

// Named blocks of bytes out of one package, as it is built into the library and as style files (".mrf") hold it: three
// little-endian words (one without meaning, the sizes of the index and of the data), the index, and the data.
//
// The index is an XML document, plain or compressed: <solution><resources><resource id="logo" offset="0" size="4140"/>
// and so on. The attribute compressed="1" marks a block that is a zlib stream.
class MResourceTable {
public:
    // Takes the place of what the table held. A package that is cut short, or whose index points outside of its data,
    // raises and changes nothing.
    void Load(const MData& package);

    // Without regard to case; of two with the same name, the first. Compressed blocks come decompressed.
    bool Has(const MString& id) const { return Find(id) != nullptr; }
    MData Get(const MString& id) const; // raises when there is none

private:
    struct Resource {
        MString id;
        int offset = 0; // in the package
        int size = 0;
        bool compressed = false;
    };
    const Resource* Find(const MString& id) const;

    MData package;
    MList<Resource> resources;
};
