#include "editors/equalizer/bands/BandTypeSelector.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/equalizer/bands/BandLook.h"
#include "engine/BandSettings.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutClient.h"

namespace {

// Its content stands at the left, so that the pictures of a column are in line.
class TypeButton final : public MButton {
public:
    using MButton::MButton;

private:
    void OnContentChanged(MContentData& changed) override { changed.alignment = MAlignment::Left; }
};

} // namespace

BandTypeSelector::BandTypeSelector(MControl* parent, const MLive<BandPoint>& band)
    : MPanel(parent, "bandtype")
{
    using namespace ValtrixProcessorFilters;
    SetHelpText(Translate("<name>Filter type buttons</name> choose what the band does to the sound. Double-click one "
                          "to choose it and close the window."));
    MLayout& rows = AddLayout<MLayoutVertical>();
    MLayout* row = nullptr;
    for (int index = 0; index < filterTypeCount; ++index) {
        const auto type = static_cast<FilterType>(index);
        if (row == nullptr || GetTraits(GetTraits(type).kind).startsRow)
            row = &rows.Add<MPanel>(MString::FromInt64(index)).AddLayout<MLayoutHorizontal>();
        AddButton(*row, band, type);
    }
}

void BandTypeSelector::AddButton(MLayout& row, const MLive<BandPoint>& band, ValtrixProcessorFilters::FilterType type)
{
    MButton& button = row.Add<TypeButton>(GetEnumNames<decltype(type)>().Get(static_cast<int>(type)));
    // Wide enough for the steepest slope, since nothing is laid out anew when the order changes.
    button.layout.minimalClientSize = { 168, 35 };
    Bind(button, band[BandSettings::type], static_cast<int>(type));
    On(button, button.onDoubleClick, [this] { Close(MModalValue::OK); });
    FollowChange(
        button, [=] { return band->order; },
        [&button, type, image = GetTypeImage(type, button)](int order) {
            const MString description = GetFilterTypeDescription(type, order + 1, "<p><i>");
            button.SetContentData(
                MContentData::FromStml("<tr><td autosize=1><img number=0><td><b>" + description, image));
        });
}
