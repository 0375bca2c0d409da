#include "core/MGuard.h"
#include "editors/descriptions/InstallControlCreators.h"
#include "gui/controls/MCaptionPanel.h"
#include "gui/window/MWindow.h"
#include "gui/window/memory/MMemoryDesktop.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"

// Whatever a description builds, also up to an error in it, can be laid out, painted and destroyed.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size)
{
    static MMemoryDesktop& desktop = *new MMemoryDesktop;
    MCaptionPanel::Install(desktop.GetWindows());
    InstallControlCreators(desktop.GetWindows());

    MXMLElement description;
    MMemoryStream text(MData::Refer(bytes, int(size)));
    if (!MGuard("", false, [&] { return MXMLParser::ParseStream(description, text); }))
        return 0;
    MWindow window;
    MGuard("", [&] { window.LoadFromXml(description); });
    MGuard("", [&] {
        window.GetTopLevel().Redraw();
        if (window.GetSize().width < 1000 && window.GetSize().height < 1000) // larger ones only take longer
            window.GetTopLevel().PaintToBitmap();
    });
    return 0;
}
