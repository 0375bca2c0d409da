#include "editors/presets/MPresetPreview.h"

#include "core/MException.h"
#include "gui/draw/MDrawer.h"
#include "gui/text/MContentPainter.h"
#include "io/xml/MXMLDocument.h"

namespace {

// A damaged preset keeps its row, so that it can be deleted. Loading it tells the user what is wrong.
void VisitUnlessDamaged(const MPreset& preset, const std::function<void(const MXMLDocument&)>& visit)
{
    try {
        MXMLElement contents = preset.GetContents();
        visit(MXMLDocument::Load(contents));
    } catch (const MException&) {
    }
}

class PresetPicture final : public MContentPainter {
public:
    PresetPicture(MPresetPreview preview, MPreset preset)
        : preview(std::move(preview))
        , preset(std::move(preset))
    {
    }

    MSize Measure(const MDrawer& drawer) const override
    {
        return { drawer.ResizeX(preview.size.width), drawer.ResizeY(preview.size.height) };
    }
    void Paint(MDrawer& drawer, const MRect& area) const override
    {
        VisitUnlessDamaged(preset, [&](const MXMLDocument& contents) { preview.paint(drawer, area, contents); });
    }

private:
    const MPresetPreview preview;
    const MPreset preset;
};

} // namespace

std::optional<MContentData> MPresetPreview::MakePresetContent(const MPreset& preset) const
{
    bool isListed = paint || preset.HasName();
    if (isListed && isShown)
        VisitUnlessDamaged(preset, [&](const MXMLDocument& contents) { isListed = isShown(contents); });
    if (!isListed)
        return std::nullopt;
    if (!paint)
        return MContentData::FromItemText(preset.GetName());

    MContentData picture;
    picture.SetPainter(std::make_shared<PresetPicture>(*this, preset));
    picture.alignment = MAlignment::Center;
    return picture;
}
