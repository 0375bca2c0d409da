#include "editors/plugin/multiparameters/MMultiParameterBlock.h"

#include "adapter/MAudioEffectPluginToAudioPluginAdapter.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "editors/plugin/midi/ControllerEditor.h"
#include "editors/plugin/multiparameters/MultiParameterEditor.h"
#include "editors/plugin/multiparameters/MultiParameterValues.h"
#include "gui/controls/AddCommandButton.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MButton.h"
#include "gui/text/Markup.h"
#include "gui/values/MTracker.h"
#include "gui/window/Rules.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "gui/window/layouts/MLayoutSwitch.h"

namespace {

enum MLearnCommand { learnId = 0, clearAndLearnId = 1, attachControllerId = 10, firstReorderId = 20 };

constexpr char multiParameterButtonHelp[]
    = "<name>Multiparameter button</name> displays settings of the multiparameter. Click on it using your right mouse "
      "button or use the <reference><img icon=pencil> button</reference> to display additional menu with learning "
      "capabilities - <reference>Learn</reference> activates the learning mode, <reference>Clear & Learn</reference> "
      "also deletes all associated parameters and then activates the learning mode. After that every parameter you "
      "touch is linked to the multiparameter, with the range over which you moved it. Click <reference>REC</reference> "
      "to stop learning.";
constexpr char learnButtonHelp[]
    = "<name><img icon=Pencil> button</name> shows <reference>smart learn</reference> menu. You can also use right "
      "mouse button. In smart learn mode the multiparameter does not work and rather records your actions. You can use "
      "every automatable parameter and use it normally. When you change a parameter, the plugin associates it with the "
      "multiparameter and also records the interval of values you set.<p><example>For example, to make a "
      "multiparameter move a band's frequency from 100Hz to 1kHz, set the frequency to 100Hz, enable the smart learn "
      "mode and drag the slider to 1kHz. Then click REC to stop learning.</example><p>The multiparameter menu also "
      "contains items for reordering - this can be useful for creating active presets. MIDI controllers and your "
      "host's automation stay with the number, so they then move whichever multiparameter has it. Note that this "
      "feature can cause problems when the multiparameter controls other multiparameters, these associations won't be "
      "preserved.";

// A button that looks like a caption. However long the name is, it never widens the editor.
class MNameButton final : public MButton {
public:
    using MButton::MButton;

    MSize GetContentSize() override { return { 0, MButton::GetContentSize().height }; }

protected:
    void OnContentChanged(MContentData&) override { }
};

} // namespace

MMultiParameterBlock::MMultiParameterBlock(MControl* parent, MAudioEffectPluginToAudioPluginAdapter& plugin, int index)
    : MPanel(parent, Format("MultiParameter{0}", index), Frame::Shown)
    , plugin(plugin)
    , index(index)
    , multiParameter(plugin.control.GetLiveMultiParameter(index))
{
    options.documented = index == 0;
    AddButtons(AddLayout<MLayoutTop>());
    AddEditors(AddLayout<MLayoutBottom>().Add<MPanel>("Editors"));
    On(*this, learnMenu.onClose, [this] { ExecuteMenuCommand(learnMenu.GetChosenId()); });
}

void MMultiParameterBlock::AddButtons(MLayout& row)
{
    MButton& button = row.Add<MNameButton>(Format("multiparam{0}", index));
    button.SetHelpText(Translate(multiParameterButtonHelp));
    FollowChange(
        button, [this] { return std::pair(multiParameter->isLearning, multiParameter->name); },
        [this, &button] {
            const MString& name = multiParameter->name;
            MContentData caption = MContentData::FromItemText(multiParameter->isLearning ? "REC"
                    : name.IsEmpty() ? Translate("Multiparameter ") + MString::FromInt64(index + 1)
                                     : name);
            caption.font = MStdFont::Bold;
            caption.colorId = multiParameter->isLearning ? MStdColor::Red : MStdColor::Text;
            button.SetContentData(caption);
        });
    On(button, button.onClick, [this] { OnMultiParameterButton(); });

    MButton& pencil = AddCommandButton(row, "Menu", MStdIcon::Pencil, learnButtonHelp, [this] { ShowLearnMenu(); });
    pencil.layout.ratio.x = 0;

    for (MButton* each : { &button, &pencil }) {
        each->SetControlType(MControlType::NoBackground);
        each->options.documented = index == 0;
        On(*each, each->onRightClick, [this] { ShowLearnMenu(); });
    }
}

void MMultiParameterBlock::AddEditors(MControl& container)
{
    MLayout& pages = container.AddLayout<MLayoutSwitch>();
    ShowIf(pages.Add<MTracker>("value", CreateMultiParameterValue(plugin, index)),
        [this] { return !multiParameter->IsButton(); });

    MContentData icon = MContentData::FromImage(MStdIcon::Enable);
    MButton& button = pages.Add<MButton>("switch");
    button.SetSwitchedContent(icon);
    icon.imageAlpha = 127;
    button.SetContentData(icon);
    ShowIf(Bind(button, CreateMultiParameterSwitch(plugin, index)), [this] { return multiParameter->IsButton(); });
}

// Ends learning when the block is hidden: a multiparameter that learns moves nothing, and nobody would see why.
bool MMultiParameterBlock::OnEvent(const MSystemEvent& event)
{
    if (event.type == MSystemEvent::Hidden && multiParameter->isLearning)
        plugin.control.GetMultiParameter(index).CleanUpItems();
    return MPanel::OnEvent(event);
}

void MMultiParameterBlock::OnMultiParameterButton()
{
    if (multiParameter->isLearning)
        plugin.control.GetMultiParameter(index).CleanUpItems();
    else
        window.Open<MultiParameterEditor>(*this, plugin, index);
}

void MMultiParameterBlock::ShowLearnMenu()
{
    if (multiParameter->isLearning)
        return plugin.control.GetMultiParameter(index).CleanUpItems();

    const auto add = [this](const char* title, const char* description, MStdIcon icon, MLearnCommand id) {
        learnMenu.AddItem(MMenuItem::WithDescription(EscapeMarkup(Translate(title)), Translate(description), icon, id));
    };
    learnMenu.ClearItems();
    add("Learn", "Records any parameters including ranges.", MStdIcon::Pencil, learnId);
    add("Clear & Learn", "Clears current parameters and then records parameters.", MStdIcon::Pencil, clearAndLearnId);
    add("Attach MIDI controller", "Opens MIDI settings, selects a free controller and activates MIDI learn.",
        MStdIcon::Process, attachControllerId);
    learnMenu.AddSeparator();
    for (int place = 0; place < MControlSettings::multiParameterCount; ++place) {
        const MString text = EscapeMarkup(Translate("Reorder -> Multiparameter ")) + MString::FromInt64(place + 1);
        learnMenu.AddItem(text, MStdIcon::Process, firstReorderId + place).enabled = place != index;
    }
    learnMenu.ShowModeless(this);
}

void MMultiParameterBlock::ExecuteMenuCommand(MMenuItem::Id command)
{
    using OldLinks = MMultiParameter::OldLinks;
    MMultiParameterControl& control = plugin.control.GetMultiParameter(index);
    if (command == learnId || command == clearAndLearnId) {
        window.Close();
        control.StartRecording(command == learnId ? OldLinks::Keep : OldLinks::Clear);
    } else if (command == attachControllerId) {
        ShowControllerEditor(*this, plugin, plugin.control.AttachControllerToParameter(control.GetOwnParameter()));
    } else if (command >= firstReorderId) {
        plugin.control.ReorderMultiParameters(index, static_cast<int>(command - firstReorderId));
    }
}

void CreateEditorsPanel(MControl& parent, MAudioEffectPluginToAudioPluginAdapter& plugin)
{
    MLayout& row = parent.AddLayout<MLayoutTop>();
    for (int index = 0; index < MControlSettings::multiParameterCount; ++index)
        row.Add<MMultiParameterBlock>(plugin, index);
}
