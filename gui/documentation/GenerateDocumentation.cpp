#include "gui/documentation/GenerateDocumentation.h"

#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "core/text/MFormat.h"
#include "gui/documentation/MDocumentationGenerator.h"
#include "gui/documentation/MPageImages.h"
#include "gui/text/Markup.h"
#include "gui/window/MWaitCursor.h"
#include "io/MStdFileStream.h"

namespace {

void WriteHead(MStream& page, const MDocumentationSources& sources)
{
    page.WriteLine("<!DOCTYPE HTML PUBLIC \"-//W3C//DTD HTML 4.01 Transitional//EN\">");
    page.WriteLine("<?xml version=\"1.0\" encoding=\"utf-8\"?><html xmlns=\"http://www.w3.org/1999/xhtml\">");
    page.WriteLine("<head>");
    // Browsers ignore the declaration above.
    page.WriteLine("<meta http-equiv=\"Content-Type\" content=\"text/html; charset=utf-8\" />");
    page.WriteLine("<title>" + EscapeMarkup(sources.productName) + "</title>");
    page.WriteLine(sources.loadText("DTAGS"));
    page.WriteLine("<link rel=\"stylesheet\" href=\"styles.css\" type=\"text/css\" />");
    page.WriteLine("</head>");
}

void CopyTemplate(MStream& page, const MDocumentationSources& sources, const MString& name)
{
    const MString path = JoinPath(sources.templateFolder, name);
    if (!sources.templateFolder.IsEmpty() && MFile::Exists(path))
        MStdFileStream(path, MFileMode::Read).CopyTo(page);
}

} // namespace

void GenerateDocumentation(const MControl& control, const MString& path, const MDocumentationSources& sources)
{
    const MWaitCursor waiting;
    MStdFileStream page(path, MFileMode::Create);
    MPageImages images(path);
    MDocumentationGenerator generator(control.GetWindow(), page, images, sources);

    WriteHead(page, sources);
    page.WriteLine("<body>");
    CopyTemplate(page, sources, "GENDOC_INTRO.txt");
    page.WriteLine(sources.loadText("DBEGIN"));
    if (&control == sources.mainEditor)
        page.WriteLine(sources.loadText("DBEGINMAIN"));

    generator.WriteControlPage(control);
    for (const MString& name : sources.templates)
        CopyTemplate(page, sources, name);
    for (int number = 1; number <= 9; ++number)
        CopyTemplate(page, sources, Format("GENDOC_{0}.txt", number));
    generator.WriteControlSpecification();

    page.WriteLine(sources.loadText("DEND"));
    CopyTemplate(page, sources, "GENDOC_OUTRO.txt");
    page.WriteString(images.GetList());
    page.WriteLine("</body>");
    page.Close();
    images.Commit();
}
