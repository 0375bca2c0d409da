/*
 * Loads and changes an XML file under a lock named after its path. Load and Change both take the
 * lock first and then call Read, which doesn't lock itself and must be called with the lock held.
 */
#include "io/xml/MSharedDocument.h"

#include "core/files/MFile.h"
#include "io/FindPlaceForDamaged.h"
#include "io/MFileLock.h"
#include "io/MMemoryStream.h"
#include "io/ReadPatiently.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

MSharedDocument::MSharedDocument(MString path, MString rootName, Form form)
    : path(std::move(path))
    , rootName(std::move(rootName))
    , form(form)
{
}

// False for a damaged file.
bool MSharedDocument::Read(MXMLElement& root) const
{
    // A missing file isn't damaged: the root stays as the caller made it.
    if (!MFile::Exists(path))
        return true;
    // Stands outside the try block, so that a failure to read isn't taken for damage and the file
    // isn't moved away.
    MMemoryStream bytes(ReadPatiently(path));
    try {
        MXMLParser::ParseZLibOrPlain(root, bytes);
        return true;
    } catch (const MException&) {
        root = MXMLElement(rootName);
        return false;
    }
}

MXMLElement MSharedDocument::Load() const
{
    // Windows has no file under the name for a moment while it is replaced, and replaces none that is being read.
    const MFileLock lock(path);
    MXMLElement root(rootName);
    Read(root);
    return root;
}

void MSharedDocument::Change(const std::function<void(MXMLElement& root)>& change) const
{
    const MFileLock lock(path);
    MXMLElement root(rootName);
    const bool whole = Read(root);
    change(root);
    // The change may have assigned a whole other element, name included.
    root.SetName(rootName);
    if (!whole)
        MFile::Rename(lock.GetPath(), FindPlaceForDamaged(lock.GetPath()));
    if (form == Form::Compressed)
        MXMLWriter::SaveZLibFile(root, path);
    else
        MXMLWriter::SaveFile(root, path);
}
