/*
 * Draws a window built from an XML description with one of its menus open, and the plugin's editor
 * together with its manual page. The description is parsed into an element, from which an empty
 * window loads its controls. The manual is produced as a side effect of drawing a picture, so the
 * page is written when that picture is drawn.
 */
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "editors/plugin/CreateDocumentationHook.h"
#include "gui/lists/MMenuBar.h"
#include "gui/window/MWindow.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "tools/pictures/MEditorScene.h"
#include "tools/pictures/MPicture.h"

#include <cstring>

namespace {

constexpr const char* description = R"(<window caption="From a description" minclientsizex="320">
    <top><menubar id="bar">
        <item text="File"><item text="Open" icon="load" id="1"/><item text="Save" icon="save" id="2"/></item>
        <item text="Edit"><item text="Copy" icon="clipboardcopy" id="3"/><item text="More"><item text="Less"/></item></item>
        <item text="About"/>
    </menubar></top>
    <bottom><button icon="ok" modalvalue="ok"/><button icon="cancel" modalvalue="cancel"/></bottom>
    <grid columns="2">
        <static text="Name"/><edit text="Warm"/>
        <static text="Frequency"/><tracker><value type="frequency" min="20" max="20000" value="440"/></tracker>
        <checkbox text="Listen" check="1" hspan="2"/>
    </grid>
    <listbox clientlayout="1" selected="1"><item text="Bass"/><item text="Mids"/><item text="Air"/></listbox>
</window>)";

MBitmap DrawDescribedWindow(double scale)
{
    MEditorScene scene(scale);
    MXMLElement element;
    // The length comes from strlen, so the closing zero of the string is not handed to the parser.
    MMemoryStream text(MData::Refer(description, int(std::strlen(description))));
    MXMLParser::ParseStream(element, text);
    MWindow window;
    window.LoadFromXml(element);
    scene.Open(window);
    const auto& bar = scene.Find<MMenuBar>("bar");
    // Counted from zero, item 1 is Edit, the menu that has a submenu. The bar is found by the id
    // that the description gives it.
    scene.Click({ bar, bar.GetItemRect(1).Center() });
    return scene.TakePicture();
}

const MPicture described("described", [] { return DrawDescribedWindow(1); });
const MPicture describedLarge("described-200", [] { return DrawDescribedWindow(2); });

// Writes the manual's page, output/manual/editor.htm. The picture is the editor that it explains.
const MPicture manual("manual", [] {
    MEditorScene scene;
    MControl& editor = scene.session.OpenEditor({ 880, 760 });
    // Played before the page is generated, so the page and the picture both show an editor that
    // has already had sound.
    scene.session.Play(1000);
    const MString folder = MFilePath::MakeAbsolute("output/manual");
    // The folder has to exist before the page is written into it.
    MFile::CreatePath(folder);
    CreateDocumentationHook().generate(editor, JoinPath(folder, "editor.htm"));
    return scene.TakePicture(editor);
});

} // namespace
