#include "editors/shapes/color/MColorMapEditor.h"

#include "editors/presets/MPresetUI.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "editors/shapes/color/PaintColorMap.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/geometry/StoreColor.h"

namespace {

void PaintPresetPreview(MDrawer& drawer, const MRect& area, const MXMLDocument& preset)
{
    MValueToColor colors = defaultColorMap;
    StoreColorMap(preset, colors);
    PaintColorMap(drawer, &colors, area, area);
}

} // namespace

MColorMapEditor::MColorMapEditor(MControl* parent, MString name, MLive<MValueToColor> liveColors)
    : MControl(parent, std::move(name))
    , colors(std::move(liveColors))
{
    options.tabStop = false;
    SetControlType(MControlType::NoBackground);
    MLayout& row = AddLayout<MLayoutTop>();
    for (std::size_t i = 0; i < colors->size(); ++i) {
        const MLive<MColor> color = colors.Part([i](MValueToColor& all) { return &all[i]; });
        onNotify.ConnectEvent(row.Add<MColorSelectButton>(MString::FromInt64(i), color).onNotify);
    }
    FollowChange(
        *this, [this] { return *colors; }, [this] { Invalidate(); });
}

MPresetUI& MColorMapEditor::CreatePresetBar(MControl& panel)
{
    const auto store = [](MValueToColor& stored, const MXMLDocument& preset) { StoreColorMap(preset, stored); };
    MPresetUI& presets = AddPresetBar(panel, { MPresetKind::ColorMap(), colors, store },
        { .preview = { .size = { 200, 24 }, .paint = PaintPresetPreview }, .hasMenu = true });
    onNotify.ConnectEvent(presets.GetManager().onPresetLoaded);
    return presets;
}

void MColorMapEditor::Paint(MDrawer& drawer)
{
    PaintColorMap(drawer, &*colors, MRect::OfSize(GetSize()), GetContentRectangle().Shrunk(ScaleX(2), ScaleY(2)));
}
