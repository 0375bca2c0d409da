#include "editors/shapes/color/MColorEditor.h"

#include "core/text/Translate.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/color/ColorState.h"
#include "editors/shapes/color/MColorButton.h"
#include "editors/shapes/color/MColorEditorField.h"
#include "editors/shapes/color/PaintColorMap.h"
#include "gui/controls/AddClipboardButtons.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MStatic.h"
#include "gui/draw/MDrawer.h"
#include "gui/edits/MEdit.h"
#include "gui/values/MTracker.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "io/MClipboard.h"
#include "values/geometry/StoreColor.h"

namespace {

constexpr const char* colorClipboardFormat = "CorvaneColor";

constexpr std::uint32_t colorPalette[] = { 0x808080, 0xFF0000, 0xFFFF00, 0x00FF00, 0x00FFFF, 0x0000FF, 0xFF00FF,
    0xFFFFFF, 0x000000, 0x800000, 0x808000, 0x008000, 0x008080, 0x000080, 0x800080, 0x404040 };

constexpr MSetting colorComponent = { .kind = MSetting::Kind::Integer, .range = { 0, 255 }, .defaultValue = 128 };

template <typename Record>
struct ColorComponent {
    const char* name;
    std::uint8_t Record::*field;
};

constexpr ColorComponent<MColor> rgbaComponents[]
    = { { "Red", &MColor::red }, { "Green", &MColor::green }, { "Blue", &MColor::blue }, { "Alpha", &MColor::alpha } };
// In the order of MColorEditorField::Mode.
constexpr ColorComponent<MColor::HSV> hsvComponents[]
    = { { "Hue", &MColor::HSV::hue }, { "Saturation", &MColor::HSV::saturation }, { "Value", &MColor::HSV::value } };

template <typename Record>
void AddComponentTracker(MLayout& grid, const ColorComponent<Record>& component, auto get, auto choose)
{
    const auto field = component.field;
    auto value = std::make_unique<MValueSetting>(
        colorComponent, [=] { return get().*field; },
        [=](double number) {
            Record changed = get();
            changed.*field = static_cast<std::uint8_t>(number);
            choose(changed);
        });
    grid.Add<MTracker>(component.name, std::move(value)).layout.minimalClientSize.width = 140;
}

// Black says nothing about hue and saturation, and grey nothing about the hue: these stay as they were.
MColor::HSV ToNearestHSV(MColor color, MColor::HSV before)
{
    if (MColor::FromHSV(before, color.alpha) == color)
        return before;
    MColor::HSV hsv = color.ToHSV();
    if (hsv.saturation == 0)
        hsv.hue = before.hue;
    if (hsv.value == 0)
        hsv.saturation = before.saturation;
    return hsv;
}

void PaintColorSwatch(MDrawer& drawer, const MRect& area, MColor color)
{
    PaintColorMap(drawer, nullptr, area, area);
    drawer.FillRectangle(area, color);
}

void PaintPresetSwatch(MDrawer& drawer, const MRect& area, const MXMLDocument& preset)
{
    PaintColorSwatch(drawer, area, MColor::FromHexString(preset.GetElement().GetAttribute("value")));
}

} // namespace

MColorEditor::MColorEditor(MControl* parent, MString name, const MLive<MColor>& liveColor)
    : MPanel(parent, std::move(name), Frame::Shown)
    , color(liveColor)
{
    options.saveSubcontrolState = false;
    CreateCaptionButtons();
    CreatePalette();
    field = &AddLayout<MLayoutLeft>().Add<MColorEditorField>("field");
    On(*this, field->onNotify, [this] { ChooseHSV(field->GetHSV()); });
    field->prepareTakeBack = [this] {
        return [this, before = *color, shown = field->GetHSV()] {
            field->SetHSV(shown);
            Choose(before);
        };
    };
    CreateComponents();
    FollowChange(
        *this, [this] { return color.Follow(); }, [this] { ShowColor(); });
}

MColorEditor::MColorEditor(MControl* parent, MString name)
    : MColorEditor(parent, std::move(name), MLive<MColor>::Local(MColor::FromRGB(0xFFFFFF)))
{
}

void MColorEditor::CreateCaptionButtons()
{
    const auto store = [color = color](const MXMLDocument& preset) {
        MColor stored = *color;
        StoreColor(preset, "value", stored);
        color.Set(stored);
        return true;
    };
    MPresetUI& presets = AddPresetBar(*this, { MPresetKind::Color(), store },
        { .preview = { .size = { 48, 24 }, .paint = PaintPresetSwatch }, .hasRandom = true });
    onNotify.ConnectEvent(presets.GetManager().onPresetLoaded);

    AddClipboardButtons(
        *this, [this] { Copy(); }, [this] { Paste(); });
}

void MColorEditor::CreatePalette()
{
    MLayout& grid = AddLayout<MLayoutGrid>(8);
    for (const std::uint32_t rgb : colorPalette) {
        MColorButton& button = grid.Add<MColorButton>("", MColor::FromRGB(rgb));
        button.options.focusOnPress = false; // so that Enter still presses "Ok"
        On(*this, button.onClick, [this, rgb] { Choose(MColor::FromRGB(rgb)); });
    }
    AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(4), .bottom = ScaleY(4) });
}

void MColorEditor::CreateComponents()
{
    MLayout& grid = AddLayout<MLayoutGrid>(2);
    for (const auto& component : rgbaComponents) {
        grid.Add<MStatic>("label", Translate(component.name)).layout.ratio.x = 0;
        AddComponentTracker(
            grid, component, [this] { return *color; }, [this](MColor chosen) { Choose(chosen); });
    }

    std::vector<MCheckBox*> boxes;
    for (const auto& component : hsvComponents) {
        const auto mode = static_cast<MColorEditorField::Mode>(boxes.size());
        MCheckBox& box
            = grid.Add<MCheckBox>(MString(component.name) + "Mode", Translate(component.name), boxes.empty());
        box.layout.ratio.x = 0;
        On(box, box.onNotify, [this, mode] { field->SetMode(mode); });
        boxes.push_back(&box);
        AddComponentTracker(
            grid, component, [this] { return field->GetHSV(); }, [this](MColor::HSV chosen) { ChooseHSV(chosen); });
    }
    MCheckBox::MakeGroup(boxes);

    hex = &Add<MEdit>("hex", "", MEditOptions{ .filter = &MCharFilter::IntegerHexaFilter });
    CreateLabel(Translate("Hex"), *hex);
    On(*this, hex->onNotify, [this] { Choose(MColor::FromHexString(hex->GetText())); });
}

void MColorEditor::SetColor(MColor newColor)
{
    color.Follow();
    color.Set(newColor);
    ShowColor();
}

void MColorEditor::Revert()
{
    color.Revert();
}

void MColorEditor::Choose(MColor chosen)
{
    const MControlRef self = this;
    color.Follow();
    if (color.Set(chosen) && self)
        PostNotify();
}

void MColorEditor::ChooseHSV(MColor::HSV chosen)
{
    field->SetHSV(chosen);
    Choose(MColor::FromHSV(chosen, color->alpha));
}

// The numbers that the user has entered stay as they are while they mean the colour: converting them back and forth
// would change them.
void MColorEditor::ShowColor()
{
    field->SetHSV(ToNearestHSV(*color, field->GetHSV()));
    if (!hex->HasFocus() || MColor::FromHexString(hex->GetText()) != *color)
        hex->SetText(color->ToHexString());
    InvalidateRect(GetClientRect());
}

void MColorEditor::Copy() const
{
    MXMLElement element("MColor");
    element.SetText(color->ToHexString());
    MWindows::Get().GetClipboard().SetDocument(colorClipboardFormat, element);
}

void MColorEditor::Paste()
{
    Choose(MColor::FromHexString(MWindows::Get().GetClipboard().GetDocument(colorClipboardFormat).GetText()));
}

void MColorEditor::Paint(MDrawer& drawer)
{
    PaintColorSwatch(drawer, GetClientRect(), *color);
}

bool MColorEditor::SaveState(MXMLElement& element) const
{
    MPanel::SaveState(element);
    WriteColorState(element, *color);
    return true;
}

void MColorEditor::LoadState(const MXMLElement& element)
{
    MPanel::LoadState(element);
    SetColor(ReadColorState(element, *color));
}

void MColorEditor::LoadFromXml(const MXMLElement& element)
{
    MPanel::LoadFromXml(element);
    SetColor(ReadColorState(element, *color));
}
