#include "editors/plugin/multiparameters/MBankPanel.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "editors/plugin/targets/TargetControls.h"
#include "editors/presets/MPresetDialogWindows.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/MColorBox.h"
#include "gui/controls/MScrollBar.h"
#include "gui/controls/MScroller.h"
#include "gui/controls/MSpacer.h"
#include "gui/values/CreateTracker.h"
#include "gui/values/MTracker.h"
#include "gui/values/MValueButton.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"
#include "gui/window/layouts/MLayoutSide.h"

namespace {

constexpr char bankPanelHelp[]
    = "<name>Bank control panel</name> contains tools to access the banks between which the multiparameter is "
      "interpolating. The multiparameter stores parameter values for each bank. Here you can load and save these "
      "values. By clicking the <reference><img icon=save> button</reference> you overwrite a bank's settings. Typical "
      "approach to define the multiparameter's behaviour is to set the number of banks, then go to the plugin editor, "
      "set all associated parameters to the values you'd like to have in bank 1 and click the save button for bank 1, "
      "then modify the parameters to whatever you want in bank 2 and click the save button for bank 2, etc. If you "
      "want to change, say, bank 3, you first click the <reference><img icon=load> button</reference> for bank 3, "
      "which restores all parameter values for that bank, then change whatever you need and resave the settings.";
constexpr char sortUpHelp[] = "<name><img icon=up> Sort banks button</name> reorders the banks so that values of "
                              "selected parameters are increasing.";
constexpr char sortDownHelp[] = "<name><img icon=down> Sort banks button</name> reorders the banks so that values of "
                                "selected parameters are decreasing.";
constexpr char reverseBanksHelp[] = "<name>Reverse button</name> reverses the order of banks, so that the first bank "
                                    "contains values of the previously last one and vice versa.";
constexpr char bankGainHelp[]
    = "<name>Auto-gain button</name> automatically sets up main plugin gain to ensure all banks provide similar output "
      "loudness. To use it, ensure the main gain parameter is attached to the multiparameter, enable playback of your "
      "sound material and press this button. It will take several seconds to complete depending on number of banks you "
      "use.";
constexpr char loadBankHelp[] = "<name><img icon=load> button</name> loads the bank settings by setting all associated "
                                "parameters to the values in particular bank.";
constexpr char saveBankHelp[] = "<name><img icon=save> button</name> saves the bank settings by storing current values "
                                "of all associated parameters into the particular bank.";
constexpr char randomBankHelp[] = "<name>R button</name> loads random settings to the bank.";
constexpr char bankMenuHelp[]
    = "<name><img icon=Process> button</name> provides some additional options related to the bank.";

constexpr MSetting bankValueSetting = { .defaultValue = 0.5 };

} // namespace

MBankPanel::MBankPanel(MControl* parent, MAudioEffectPluginToAudioPluginAdapter& plugin, int index,
    MLive<MMultiParameter> multiParameter, const MListControl& links)
    : MPanel(parent, "Banks", Frame::Shown)
    , plugin(plugin)
    , tools(plugin, index)
    , multiParameter(multiParameter)
{
    SetCaption(Translate("Bank control"), MCaptionType::Small);
    SetHelpText(Translate(bankPanelHelp));
    CreateTracker(*this, MEditorMode::Sliders, Translate(MMultiParameter::bankCountSetting.label), "BankCount",
        multiParameter[MMultiParameter::bankCountSetting]);
    AddTools(AddLayout<MLayoutTop>(), links);
    AddLayout<MLayoutOccupyBorder>(MLayoutOccupyBorder::Margins{ .top = ScaleY(8) });

    MScroller& scroller = AddClient<MScroller>("Scroller", MScroller::Bars{ .horizontal = true, .vertical = true });
    scroller.layout.minimalClientSize.height = 200;
    // There may be thousands of value controls, so they exist only while the multiparameter is in the mode Banks.
    const auto countCells = [multiParameter] {
        const bool hasBanks = multiParameter->mode == MMultiParameterMode::Banks;
        return hasBanks ? std::pair(multiParameter->bankCount, static_cast<int>(multiParameter->links.size()))
                        : std::pair(0, 0);
    };
    FollowChange(scroller, countCells,
        [this, &scroller](std::pair<int, int> counts) { RebuildColumns(scroller, counts.first, counts.second); });

    On(*this, bankMenu.onClose, [this] {
        if (bankMenu.GetChosenId() != MMenuItem::noId)
            tools.MoveBank(bankOfMenu, static_cast<int>(bankMenu.GetChosenId()));
    });
}

void MBankPanel::AddTools(MLayout& row, const MListControl& links)
{
    using Order = MBankTools::Order;
    const MString sort = Translate("Sort banks");
    AddCommandButton(row, "SortUp", MContentData::FromTextAndImage(sort, MStdIcon::Up), sortUpHelp,
        [this, &links] { tools.SortBanks(links.GetCurrent(), Order::Increasing); });
    AddCommandButton(row, "SortDown", MContentData::FromTextAndImage(sort, MStdIcon::Down), sortDownHelp,
        [this, &links] { tools.SortBanks(links.GetCurrent(), Order::Decreasing); });
    AddCommandButton(row, "Reverse", MContentData::FromText(Translate("Reverse")), reverseBanksHelp,
        [this] { tools.ReverseBanks(); });
    if (tools.CanMatchGains())
        // The handler keeps its own copy of the tools: the panel may be destroyed while it waits.
        AddCommandButton(
            row, "Auto-gain", MContentData::FromText(Translate("Auto-gain")), bankGainHelp, [this, kept = tools] {
                MPresetDialogWindows dialogs(*this);
                kept.MatchGains(dialogs);
            });
}

void MBankPanel::RebuildColumns(MScroller& scroller, int bankCount, int linkCount)
{
    std::vector<MLive<MMultiParameterLink>> links;
    for (int row = 0; row < linkCount; ++row)
        links.push_back(multiParameter.Part(
            [row](MMultiParameter& whole) { return row < std::ssize(whole.links) ? &whole.links[row] : nullptr; }));

    MControl& container = scroller.GetContainer();
    container.DeleteChildren();
    MLayout& columns = container.AddLayout<MLayoutHorizontal>();
    for (int bank = 0; bank < bankCount; ++bank) {
        MPanel& panel = columns.Add<MPanel>(MString::FromInt64(bank + 1));
        MLayout& column = panel.AddLayout<MLayoutVertical>();
        AddIndicator(column, bank);
        AddCommands(column, bank);
        column.Add<MSpacer>("spacer", MSize{ 4, 4 });
        for (const MLive<MMultiParameterLink>& link : links)
            AddValue(column, bank, link);
        for (MControl* cell : column.GetControls()) {
            cell->layout.ratio.y = 0;
            cell->options.documented = bank == 0;
        }
    }
    scroller.Actualise();
}

// Adds a bank's number. The two banks around the multiparameter's value are shaded by their weight in the blend.
void MBankPanel::AddIndicator(MLayout& column, int bank)
{
    MContentData number = MContentData::FromText(MString::FromInt64(bank + 1));
    number.font = MStdFont::Bold;
    number.alignment = MAlignment::Center;
    MColorBox& box = column.Add<MColorBox>("Indicator", number);
    box.colorId = MStdColor::Highlight;
    box.cornerRadius = ScaleX(3);
    box.layout.minimalClientSize.width = 64;
    FollowChange(
        box, [this, bank] { return MBankTools::GetIndicatorLevel(*multiParameter, bank); },
        [&box](int level) {
            box.opacity = static_cast<std::uint8_t>(level);
            box.Invalidate();
        });
}

void MBankPanel::AddCommands(MLayout& column, int bank)
{
    AddCommandButton(column, "Load", MStdIcon::Load, loadBankHelp, [this, bank] { tools.LoadBank(bank); });
    AddCommandButton(column, "Save", MStdIcon::Save, saveBankHelp, [this, bank] { tools.SaveBank(bank); });
    AddCommandButton(
        column, "Random", MContentData::FromText("R"), randomBankHelp, [this, bank] { tools.RandomizeBank(bank); });
    AddCommandButton(column, "Process", MStdIcon::Process, bankMenuHelp, [this, bank] { ShowBankMenu(bank); });
}

void MBankPanel::AddValue(MLayout& column, int bank, const MLive<MMultiParameterLink>& link)
{
    auto value = std::make_unique<MValueSetting>(
        bankValueSetting, [=] { return link->banks[bank]; },
        [=](double position) {
            link.Change([=](MMultiParameterLink& edited) { edited.banks[bank] = static_cast<float>(position); });
        });
    column.Add<MValueButton>("value", InTargetUnits(std::move(value), plugin, link));
}

void MBankPanel::ShowBankMenu(int bank)
{
    bankOfMenu = bank;
    bankMenu.ClearItems();
    for (int place = 0; place < multiParameter->bankCount; ++place)
        bankMenu.AddItem(Translate("Move to bank ") + MString::FromInt64(place + 1), MStdIcon::Process, place).enabled
            = place != bank;
    bankMenu.ShowModeless(this);
}
