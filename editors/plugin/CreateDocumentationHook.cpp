#include "editors/plugin/CreateDocumentationHook.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "editors/plugin/MEditorWindow.h"
#include "gui/documentation/GenerateDocumentation.h"
#include "plugin/MModule.h"

namespace {

void GenerateProductDocumentation(MControl& control, const MString& path)
{
    GenerateDocumentation(control, path,
        { .productName = MModule::name,
            .mainEditor = dynamic_cast<const MEditorWindow*>(&control),
            .loadText = MModule::LoadDocumentation,
            .templateFolder = MModule::GetDocumentationFolder(),
            .templates = { "GENDOC_VALTRIX.txt", "GENDOC_MULTIPARAM.txt", "GENDOC_MIDI.txt" } });
}

MString GetDocumentationPageFolder()
{
    return JoinPath(ExtractFilePath(MModule::GetDataFilePath()), "Documentations");
}

MString FindAuthorFolder()
{
    const MString usual = "D:/Programming/!";
    return MFile::IsDirectory(usual) ? usual : MString();
}

} // namespace

MDocumentationHook CreateDocumentationHook()
{
    return { .generate = GenerateProductDocumentation,
        .getPageFolder = GetDocumentationPageFolder,
        .getAuthorFolder = FindAuthorFolder };
}
