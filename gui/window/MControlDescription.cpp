/*
 * Configures a control from its XML element and then builds its children from the same element.
 * LoadFromXml hands the layout, behaviour and window settings to three helpers, which write
 * straight into the structs they are given. Values such as visibility, type and font go through
 * their setters instead, with the current value as the default, so that an absent attribute keeps
 * it. Children are created last, when their parent is already set up.
 */
#include "gui/window/MControl.h"

#include "gui/window/MDescriptionReader.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MXmlLoader.h"

namespace {

void ReadLayoutSettings(const MDescriptionReader& reader, MLayoutSettings& layout)
{
    reader.ReadSize("minclientsizex", layout.minimalClientSize.width);
    reader.ReadSize("minclientsizey", layout.minimalClientSize.height);
    reader.Read("autodetectminimalsize", layout.autoDetectMinimalSize);
    reader.Read("overlaycontrol", layout.overlay);
    reader.Read("adaptsize", layout.adaptSize);
    reader.Read("plastic", layout.plastic);
    reader.Read("plasticadaptsize", layout.plasticAdaptSize);
    reader.ReadSize("layoutratiox", layout.ratio.x);
    reader.ReadSize("layoutratioy", layout.ratio.y);
    reader.ReadPixels("layoutborderx", layout.border.x);
    reader.ReadPixels("layoutbordery", layout.border.y);
    reader.Read("layoutplacement", layout.placement);
    reader.Read("layoutsaveratio", layout.saveRatio);
}

void ReadOptions(const MDescriptionReader& reader, MControlOptions& options)
{
    reader.Read("tabstop", options.tabStop);
    reader.Read("collapsable", options.collapsable);
    reader.Read("useparenthelp", options.useParentHelp);
    reader.Read("enablesavestate", options.enableSaveState);
    reader.Read("savesubcontrolstate", options.saveSubcontrolState);
}

void ReadWindowOptions(const MDescriptionReader& reader, MWindowOptions& options)
{
    reader.Read("closeonescape", options.closeOnEscape);
    reader.Read("movetoscreencenter", options.moveToScreenCenter);
    reader.Read("autosavestate", options.autoSaveState);
    reader.Read("savewindowpos", options.saveWindowPos);
    reader.Read("savewindowsize", options.saveWindowSize);
}

} // namespace

void MControl::LoadFromXml(const MXMLElement& element)
{
    MXmlLoader::CheckBounds(element);
    const MDescriptionReader reader(element);
    reader.Read("id", name);
    SetVisible(reader.Get("visible", visible));
    SetControlType(reader.Get("controltype", type));
    SetEnabled(reader.Get("enabled", enabled));
    SetFont(reader.Get("font", font));

    // Position and size go straight into the fields, so unlike SetSize this neither repaints nor
    // calls OnResize.
    reader.ReadPixels("posx", position.x);
    reader.ReadPixels("posy", position.y);
    reader.ReadSize("sizex", size.width);
    reader.ReadSize("sizey", size.height);
    ReadLayoutSettings(reader, layout);
    if (reader.Get("clientlayout", false) && parent != nullptr)
        parent->SetClientControl(this);

    ReadOptions(reader, options);
    // Child controls reach the same topLevel, so without this check a child's element could
    // overwrite the options of its whole window.
    if (IsWindow())
        ReadWindowOptions(reader, topLevel.options);
    SetCollapsed(reader.Get("collapsed", collapsed));

    if (MString text; reader.Read("caption", text))
        SetCaption(text);
    // SetCaption also sets a caption type, so an explicit one has to be applied after it.
    if (MCaptionType newType = captionType; reader.Read("captiontype", newType))
        SetCaptionType(newType);
    // The attribute can only add the help button: if it is already on, showhelp="false" leaves it
    // on.
    captionButtons.help |= reader.Get("showhelp", true);
    reader.Read("help", helpText);

    MXmlLoader::CreateChildren(*this, element);
}
