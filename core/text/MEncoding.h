#pragma once

#include "core/MData.h"
#include "core/text/MString.h"

#include <span>
#include <string>

class MStream;

// Turns texts into bytes and back. Nothing here fails: what an encoding can't hold is dropped, replaced or cut, as each
// encoding says. Codecs live as long as the library; any thread may use them.
class MEncoding {
public:
    class Codec {
    public:
        virtual MString GetName() const = 0;
        // Reads up to the first zero character or the end.
        virtual MString Decode(std::span<const unsigned char> bytes) const = 0;
        virtual MData Encode(const MString& text, bool terminated = false) const;
        // Encodes straight into `bytes`, which saves the copy that Encode makes.
        virtual void Append(std::string& bytes, const MString& text) const = 0;
        // The size of a code unit in bytes.
        virtual int GetUnitSize() const { return 1; }

        // Read and write the byte order mark, where the encoding has one.
        virtual void ReadHeader(MStream&) const { }
        virtual void WriteHeader(MStream&) const { }

    protected:
        ~Codec() = default;
    };

    // Finds an encoding by its name, whatever the case: "utf-8", "utf-16", a code page such as "windows-1250", or
    // ASCII by the empty name. Raises for every other name.
    static const Codec& GetCodec(const MString& name);
};
