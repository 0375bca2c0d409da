#pragma once

#include "core/text/Translate.h"
#include "gui/controls/Bind.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/controls/MStatic.h"
#include "gui/values/CreateTracker.h"
#include "gui/window/Rules.h"

// The half of a form that knows no record. Names, labels and help come from the descriptions of the values, the kind of
// the controls from the window (MTopLevel::GetEditorMode). Texts are translated here.
class MFormPanel {
public:
    using Value = std::unique_ptr<MValueSetting>;

    // The first adds a new panel with a caption below what the parent has; the second fills an existing one.
    MFormPanel(MControl& parent, const char* caption, const char* help = "");
    explicit MFormPanel(MControl& filled);

    // A slider, knob or value button, as the user prefers; for a choice, a row with a switcher.
    MControlValue& Add(Value value);
    // A label and a control of this class, in a row of their own.
    template <typename Control>
    Control& AddRow(Value value)
    {
        const MSetting& setting = *value->GetSetting();
        return Label(setting.label, panel.Add<Control>(GetControlName(setting), std::move(value)));
    }
    // A labelled row for any control. The arguments are those of its constructor after the name.
    template <typename Control, typename... Arguments>
    Control& AddRow(const char* label, Arguments&&... arguments)
    {
        return Label(label, panel.Add<Control>(label, std::forward<Arguments>(arguments)...));
    }
    MCheckBox& AddCheckBox(Value value);

    // These add buttons to the panel's caption, from left to right.
    MCaptionButton& AddCommand(const char* text, const char* help, std::function<void()> run);
    MCaptionButton& AddSwitch(Value value);
    // Adds a caption switch that disables everything in the panel while it is off.
    MCaptionButton& AddEnableSwitch(Value value);

    MControl& panel;
    const MEditorMode mode;
    int knobsInRow = 3; // also applies to value buttons; set it before adding the first

private:
    template <typename Control>
    Control& Label(const char* label, Control& control)
    {
        UseGrid(2);
        CreateLabel(Translate(label), control);
        return control;
    }
    void UseGrid(int columns);

    const MLayout* grid = nullptr;
    int gridColumns = 0;
};
