#include "editors/plugin/multiparameters/MultiParameterEditor.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/MFormat.h"
#include "editors/plugin/multiparameters/MBankPanel.h"
#include "editors/plugin/targets/TargetControls.h"
#include "editors/shapes/envelope/MEnvelopeEditorControl.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/dialogs/MMessageDialogWindow.h"
#include "gui/dialogs/files/MClipboardManagerT.h"
#include "gui/edits/BindText.h"
#include "gui/edits/MEdit.h"
#include "gui/edits/MEditTextDialog.h"
#include "gui/values/MForm.h"
#include "gui/values/MSwitcher.h"
#include "gui/values/MTracker.h"
#include "gui/window/layouts/MLayoutGrid.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"
#include "plugin/MModule.h"

namespace {

constexpr char multiParameterNameHelp[]
    = "<name>Name</name> specifies name of the parameter, which is shown on the multiparameter button. The name is "
      "also used for active presets - if the name is specified, then the multiparameter serves as a parameter for the "
      "active preset. However if the first character is *, then the parameter is hidden. This is useful if you need "
      "some internal multiparameters, which you don't want to show.";
constexpr char multiParameterGroupHelp[]
    = "<name>Group</name> can be used to put some multiparameters into the same group, which results in placing them "
      "in the same panel on the active preset editor.";
constexpr char setDefaultHelp[]
    = "<name>Set current value as default</name> stores current value as default one for the multiparameter.";
constexpr char linksHelp[]
    = "<name>Parameters panel</name> configures how the multiparameter assigns values to the target parameters.";
constexpr char addLinkHelp[] = "<name><img icon=add> button</name> adds a parameter to the list of controlled "
                               "parameters. Alternatively, you can use the learn feature from the pencil's menu.";
constexpr char deleteLinkHelp[]
    = "<name><img icon=delete> button</name> deletes the selected parameter from the list of controlled parameters.";
constexpr char linkTargetHelp[]
    = "<name>Parameter</name> defines target parameter being controlled. The set contains all automatable parameters.";
constexpr char linkShapeHelp[]
    = "<name>Shape graph</name> lets you tweak the shape of the curve used to control selected parameter. X axis shows "
      "the original values, Y axis defines the results. Note that this takes some CPU, therefore you have to enable it "
      "using the <img icon=enable> button in the caption.";

// The labels of a link stand in different panels; a common width lines them up.
constexpr int linkLabelWidth = 84;

// Hosts know the switch time on a linear scale, on which the usual times would lie within a few pixels.
const MMultiParameter::Setting& GetShownSwitchTime()
{
    static const MMultiParameter::Setting shown = [] {
        MMultiParameter::Setting setting = MMultiParameter::switchTimeSetting;
        setting.range.scale = MScale::Square;
        return setting;
    }();
    return shown;
}

} // namespace

MultiParameterEditor::MultiParameterEditor(MControl& owner, MAudioEffectPluginToAudioPluginAdapter& plugin, int index)
    : MWindow(Format("MultiParameterEditor{0}", index + 1),
        { .owner = &owner, .title = Translate("Multiparameter ") + MString::FromInt64(index + 1) })
    , plugin(plugin)
    , index(index)
    , multiParameter(plugin.control.GetLiveMultiParameter(index))
{
    options.saveSubcontrolState = false;
    layout.minimalClientSize.width = 700;
    SetHelpText(MModule::LoadDocumentation("FMultiParameter"));
    const auto store = [&plugin](MMultiParameter& stored, const MXMLDocument& document) {
        MControlSettings::StoreMultiParameter(document, stored, plugin);
    };
    MClipboardManagerT<MMultiParameter>(multiParameter, "CorvaneMultiParameter", store, "MultiParameter")
        .CreateCaptionButtons(*this);

    AddGlobalSettings(AddLayout<MLayoutTop>().Add<MPanel>("global"));

    MPanel& panel = AddClient<MPanel>("MultiParamParameters", Translate("Parameters"));
    panel.SetHelpText(Translate(linksHelp));
    AddList(panel);
    const MLive<MMultiParameterLink> link = list->GetCurrentRecord();
    On(*list, list->onDoubleClick, [this, link](const MOnClickParams& click) {
        const MPoint point = list->FromWindow(click.position);
        if (const int row = list->HitTestItem(point);
            list->IsValidIndex(row) && !list->GetItemCheckRectangle(row).Contains(point))
            ChooseTarget(this->plugin, *this, link);
    });
    MButton& target = MFormPanel(panel).AddRow<MButton>("Parameter");
    target.SetHelpText(Translate(linkTargetHelp));
    target.linkedControl->layout.minimalClientSize.width = linkLabelWidth;
    BindTarget(target, plugin, link);

    const auto hasBanks = [this] { return multiParameter->mode == MMultiParameterMode::Banks; };
    MLayout& pages = panel.AddLayout<MLayoutSwitch>();
    AddRangePage(ShowIf(pages.Add<MPanel>("Normal"), std::not_fn(hasBanks)), link);
    AddBankPage(ShowIf(pages.Add<MPanel>("Bank"), hasBanks), link);
}

void MultiParameterEditor::AddGlobalSettings(MControl& container)
{
    MLayoutGrid& grid = container.AddLayout<MLayoutGrid>(4);
    AddTextRow(container, "Name", multiParameterNameHelp, &MMultiParameter::name);
    AddTextRow(container, "Group", multiParameterGroupHelp, &MMultiParameter::group);
    CreateSettingControl(container, MEditorMode::Sliders, multiParameter[MMultiParameter::modeSetting]);
    CreateSettingControl(container, MEditorMode::Sliders, multiParameter[MMultiParameter::valueModeSetting]);
    MControl& time = CreateSettingControl(container, MEditorMode::Sliders, multiParameter[GetShownSwitchTime()]);
    grid.SetHorizontalSpan(EnableIf(time, [this] { return multiParameter->IsButton(); }), 3);

    MButton& setDefault
        = AddCommandButton(grid, "SetDefault", Translate("Set current value as default"), setDefaultHelp,
            [this] { multiParameter.Change([](MMultiParameter& edited) { edited.defaultValue = edited.value; }); });
    grid.SetHorizontalSpan(setDefault, 2);
    MButton& info = AddCommandButton(grid, "Info", Translate("Edit information about the multiparameter"),
        "<name>Edit information</name> sets the help that F1 shows for this multiparameter in "
        "the performance view.",
        [this] { OnEditInformation(); });
    grid.SetHorizontalSpan(info, 2);
    container.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(4) });
}

void MultiParameterEditor::AddTextRow(
    MControl& container, const char* label, const char* help, MString MMultiParameter::*field)
{
    MEdit& edit = container.Add<MEdit>(label, MString(), MEditOptions{ .keyboardButton = true });
    CreateLabel(Translate(label), edit);
    edit.SetHelpText(Translate(help));
    BindText(edit, multiParameter.Part(field));
}

void MultiParameterEditor::AddList(MControl& panel)
{
    MPanel& column = panel.AddLayout<MLayoutLeft>().Add<MPanel>("Links");
    MLayout& buttons = column.AddLayout<MLayoutTop>();
    AddCommandButton(buttons, "add", MStdIcon::Add, addLinkHelp, [this] { OnAddParameter(); });
    AddCommandButton(buttons, "delete", MStdIcon::Delete, deleteLinkHelp, [this] { OnRemoveParameter(); });

    list = &column.AddClient<MTargetList<Links>>("List", plugin, multiParameter.Part(&MMultiParameter::links));
    list->layout.minimalClientSize.width = 250;
}

void MultiParameterEditor::AddRangePage(MControl& page, const MLive<MMultiParameterLink>& link)
{
    using Link = MMultiParameterLink;
    const MLive<MValueMapping> mapping = link.Part(&Link::mapping);
    const auto isFirst = [this] { return list->GetCurrent() == 0; };
    const auto hasOwnRange = [=] { return isFirst() || !link->usesFirstRange; };
    const auto isInterval = [=] { return mapping->mode == MRangeMode::Interval; };

    MForm form(page, mapping);
    EnableIf(form.Add(Link::rangeModeSetting), hasOwnRange).linkedControl->layout.minimalClientSize.width
        = linkLabelWidth;
    EnableIf(form.Add(InTargetUnits(mapping[Link::valueSetting], plugin, link)), hasOwnRange);
    EnableIf(form.Add(InTargetUnits(mapping[Link::maxValueSetting], plugin, link)),
        [=] { return hasOwnRange() && isInterval(); });
    EnableIf(form.Add(Link::rangeSetting), [=] { return hasOwnRange() && !isInterval(); });
    MLayout& boxes = page.AddLayout<MLayoutTop>();
    boxes.Add<MCheckBox>("Invert", mapping[Link::invertSetting]);
    EnableIf(boxes.Add<MCheckBox>("UseFirstRange", link[Link::firstRangeSetting]), std::not_fn(isFirst));
    AddShape(page, link);
}

void MultiParameterEditor::AddShape(MControl& page, const MLive<MMultiParameterLink>& link)
{
    const MLive<MEnvelope> curve({ .changeCount = [link] { return link.GetRevision(); },
        .read = [link](MEnvelope& copy) { copy = link->GetShape(); },
        .change =
            [link](const MLive<MEnvelope>::Edit& edit) {
                // No host automates the shape, so it can be edited outside the lock.
                MEnvelope edited = link->GetShape();
                edit(edited);
                link.Change([&](MMultiParameterLink& changed) { changed.SetShape(edited); });
            } });
    auto& shape = page.AddClient<MEnvelopeEditorControl>("Shape", curve);
    shape.SetCaption(Translate("Shape"), MCaptionType::Small);
    shape.SetHelpText(Translate(linkShapeHelp));
    MForm(shape, link).AddEnableSwitch(MMultiParameterLink::shapeSetting);
}

void MultiParameterEditor::AddBankPage(MControl& page, const MLive<MMultiParameterLink>& link)
{
    page.AddLayout<MLayoutTop>().Add<MCheckBox>("Interpolate", link[MMultiParameterLink::interpolateSetting]);
    page.AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(8) });
    page.AddClient<MBankPanel>(plugin, index, multiParameter, *list);
}

void MultiParameterEditor::OnEditInformation()
{
    infoDialog.Open<MEditTextDialog>(MEditTextDialog::Setup{ .owner = this,
        .title = Translate("Specify multiparameter information"),
        .text = multiParameter->info,
        .multiLine = true });
    if (auto* dialog = infoDialog.Get<MEditTextDialog>())
        On(*dialog, dialog->onText,
            [info = multiParameter.Part(&MMultiParameter::info), dialog] { info.Set(dialog->GetText()); });
}

void MultiParameterEditor::OnAddParameter()
{
    const MControlRef self = this;
    const std::optional<MParameterTarget> target = SelectParameter(plugin, *this);
    if (!target || !self)
        return;
    int row = list->GetCurrent() + 1;
    const double position = plugin.GetParameter(target->index);
    multiParameter.Change([&](MMultiParameter& edited) { row = edited.InsertItem(row, *target, position); });
    list->UpdateItems();
    list->SetCurrent(row);
    list->EnsureVisible(row);
}

void MultiParameterEditor::OnRemoveParameter()
{
    if (multiParameter->links.size() == 1)
        return MMessageDialogWindow::ShowInformation(
            Translate("A multiparameter has to keep at least one parameter."), this);
    multiParameter.Change([row = list->GetCurrent()](MMultiParameter& edited) {
        if (row < std::ssize(edited.links))
            edited.RemoveLink(row);
    });
}
