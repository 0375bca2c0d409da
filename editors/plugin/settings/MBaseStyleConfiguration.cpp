#include "editors/plugin/settings/MBaseStyleConfiguration.h"

#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/presets/MPresetUI.h"
#include "editors/shapes/color/MColorSelectButton.h"
#include "gui/controls/MStatic.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/RunDialog.h"
#include "gui/draw/MDrawer.h"
#include "gui/style/definition/MStyleSource.h"
#include "gui/window/MWindows.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/geometry/StoreColor.h"

namespace {

constexpr const char* mainColorLabels[]
    = { "General control background", "Control title background", "Background of editors", "Highlight of selectors" };

// A colour that the preset lacks stays as it is.
void StoreMainColors(MMainColors& colors, const MXMLDocument& preset)
{
    MTexturedStyle::UpdateMainColors(preset.GetElement(), "value");
    for (int index = 0; MColor & color : colors)
        StoreColor(preset, Format("value{0}", index++), color);
}

// A built-in colour is transparent where the pictures are to stay as they are drawn. The user sees it opaque, and so is
// any other that he makes of it.
MLive<MColor> ShowOpaque(const MLive<MMainColors>& colors, int index, MColor builtIn)
{
    const auto show = [=](MColor color) { return color == builtIn ? color.WithAlpha(255) : color; };
    return MLive<MColor>({ .changeCount = [=] { return colors.GetRevision(); },
        .read = [=](MColor& copy) { copy = show((*colors)[index]); },
        .change =
            [=](const MLive<MColor>::Edit& edit) {
                colors.Change([&](MMainColors& all) {
                    MColor edited = show(all[index]);
                    edit(edited);
                    all[index] = edited == show(builtIn) ? builtIn : edited;
                });
            } });
}

void PaintMainColors(MDrawer& drawer, const MRect& area, const MXMLDocument& preset)
{
    MMainColors colors;
    colors.fill(MColor::FromRGB(0));
    StoreMainColors(colors, preset);
    const int width = area.width / static_cast<int>(colors.size());
    for (int index = 0; const MColor color : colors)
        drawer.FillRectangle({ area.left + width * index++, area.top, width, area.height }, color.WithAlpha(255));
}

} // namespace

bool MBaseStyleConfiguration::ShowConfiguration(MControl& owner, MTexturedStyle& style)
{
    MBaseStyleConfiguration window(owner, style);
    window.AddMainColors(window);
    MLayout& row = window.AddLayout<MLayoutTop>();
    window.AddDefinitionButtons(row);
    window.AddOkAndCancel(row);
    return window.Run();
}

MBaseStyleConfiguration::MBaseStyleConfiguration(MControl& owner, MTexturedStyle& style)
    : MWindow(
        "MBaseStyleConfiguration", { .owner = &owner, .title = Translate("Style configuration"), .inTaskBar = true })
    , style(style)
    , settings(MLive<Settings>::Local({}, [this](const Settings&) { onSettingsChange.Post({}); }))
    , firstScale(style.GetScale())
{
    GetTopLevel().options.saveWindowSize = false;
    style.SaveSettings(snapshot);
    TakeSettingsOfStyle();
    // Posted, because it lays out the window whose control is still handling the mouse.
    On(*this, onSettingsChange, [this] { ApplySettings(); });
}

void MBaseStyleConfiguration::AddMainColors(MControl& panel)
{
    const MLive<MMainColors> colors = settings.Part(&Settings::colors);
    AddPresetBar(panel, { MPresetKind::Style(), colors, StoreMainColors },
        { .preview = { .size = { 4 * 24, 24 }, .paint = PaintMainColors } });

    const MXMLElement defaults = MTexturedStyle::GetDefaultSettings();
    panel.AddLayout<MLayoutGrid>(4);
    for (int index = 0; index < static_cast<int>(std::size(mainColorLabels)); ++index) {
        const MColor builtIn = MColor::FromHexString(defaults.GetAttribute(MStyleSource::GetTintColorName(index)));
        auto& button
            = panel.Add<MColorSelectButton>(Format("maincoloreditor{0}", index), ShowOpaque(colors, index, builtIn));
        CreateLabel(Translate(mainColorLabels[index]), button);
        button.SetCaption(Format(Translate("Main color {0}"), index), MCaptionType::None);
        button.SetHelpText(Translate("<name>Color button</name> shows a color editor to configure particular color. "
                                     "Titles take the color as it is. Everything else takes only its hue, so black, "
                                     "white and grey change nothing there."));
        button.options.documented = index == 0; // all four have the same help
        button.layout.minimalClientSize = { 48, 32 };
    }
}

void MBaseStyleConfiguration::AddOkAndCancel(MLayout& row)
{
    auto& ok = row.Add<MButton>("ok", MButton::Kind::OK);
    ok.SetHelpText(Translate("<name><img icon=ok> button</name> accepts the settings and closes the window."));
    ok.SetDefaultControl();
    auto& cancel = row.Add<MButton>("cancel", MButton::Kind::Cancel);
    cancel.SetHelpText(Translate("<name><img icon=cancel> button</name> cancels any changes."));
}

bool MBaseStyleConfiguration::Run()
{
    for (MControl* window : MWindows::Get().GetWindows())
        if (const MTopLevel& top = window->GetTopLevel();
            window != this && &top.GetChosenStyle() == &style && top.IsReady())
            firstPlaces.push_back({ window, MRect::At(top.GetRectangle().Position(), window->GetExpandedSize()) });

    const bool isAccepted = RunDialog(*this, GetTopLevel().GetOwner()) == MModalValue::OK;
    if (!isAccepted)
        OnCancel();
    return isAccepted;
}

void MBaseStyleConfiguration::TakeSettingsOfStyle()
{
    MXMLElement present;
    style.SaveSettings(present);
    settings.Change([&](Settings& taken) {
        taken = { .styleName = style.GetStyleName(), .resizeX = style.GetScale().x, .resizeY = style.GetScale().y };
        for (int index = 0; MColor & color : taken.colors)
            color = MColor::FromHexString(present.GetAttribute(MStyleSource::GetTintColorName(index++)));
    });
    onSettingsChange.ClearQueue();
}

void MBaseStyleConfiguration::ApplySettings()
{
    onSettingsChange.ClearQueue();
    MXMLElement before;
    style.SaveSettings(before);
    MXMLElement element = before;
    element.SetAttribute("Style", settings->styleName);
    for (int index = 0; const MColor color : settings->colors)
        element.SetAttribute(MStyleSource::GetTintColorName(index++), color.ToHexString());
    element.SetAttribute("ResizeX", MString::FromFloat64(settings->resizeX, 12));
    element.SetAttribute("ResizeY", MString::FromFloat64(settings->resizeY, 12));

    const MString wanted = settings->styleName;
    const bool isSameStyle = wanted.EqualsNoCase(style.GetStyleName());
    if (isSameStyle)
        style.LoadColorsAndSize(element);
    else
        style.LoadSettings(element);
    const bool isDamaged = !wanted.EqualsNoCase(style.GetStyleName());
    if (isDamaged)
        style.LoadSettings(before);
    ShowNewLook();
    if (!isSameStyle)
        TakeSettingsOfStyle(); // it may have changed the colours, or be the one before again
    if (isDamaged)
        MMessageDialogWindow::ShowError(Format(Translate("The style \"{0}\" can't be read."), wanted), this);
}

void MBaseStyleConfiguration::OnCancel()
{
    onSettingsChange.ClearQueue();
    style.LoadSettings(snapshot);
    ShowNewLook();
}

void MBaseStyleConfiguration::ShowNewLook()
{
    style.LoadDefinition();
    MWindows::Get().RepaintWindowsOfStyle(style);
    FitWindowsToScale();
}

// A resizable window grows by itself but never shrinks, so it would not come back from a larger scale.
void MBaseStyleConfiguration::FitWindowsToScale()
{
    const double factorX = style.GetScale().x / firstScale.x, factorY = style.GetScale().y / firstScale.y;
    for (const auto& [window, place] : firstPlaces) {
        if (!window)
            continue;
        MTopLevel& top = window->GetTopLevel();
        const MSize size = place.Size();
        const MSize room = (top.GetWorkArea().Size() - top.options.roomAround).AtLeast(size);
        const MSize wanted = { std::min(int(std::lround(size.width * factorX)), room.width),
            std::min(int(std::lround(size.height * factorY)), room.height) };
        window->SetSize(top.LimitSize(wanted));
        if (!top.IsEmbedded())
            top.SetPositionInsideWorkArea(place.Position());
    }
    SetSize(GetMinimalSize());
    GetTopLevel().SetPositionInsideWorkArea(GetScreenOrigin()); // "cancel" has to stay in reach
}
