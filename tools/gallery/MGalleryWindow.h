#pragma once

#include "gui/window/MWindow.h"

#include <array>

// One window with every control: first a table of them in each state, then rows of them at work. ./pictures draws it,
// and tests compare it between window systems. Its controls hold their own values, which its state file keeps. Whoever
// makes one has called MCaptionPanel::Install.
class MGalleryWindow : public MWindow {
public:
    static constexpr int stateCount = 5;

    MGalleryWindow();

    // A row of the table: normal, pointer over, focused, pressed, disabled. The arguments are those of the constructor
    // after the name; the first control is named like the label, without blanks.
    template <typename Control, typename... Arguments>
    std::array<Control*, stateCount> AddStates(const char* label, const Arguments&... arguments);
    // A row below the table, whose controls stand side by side. Its height is that at 100 %; 0 is the least it needs.
    MLayout& AddRow(const char* label, int height = 0);

private:
    // Only one control at a time can have the mouse or the focus, so those of the table fake their draw state.
    template <typename Control>
    class MPretending : public Control {
    public:
        using Control::Control;

        MDrawState GetDrawState() const override
        {
            MDrawState state = Control::GetDrawState();
            state.highlighted |= column == 1 || column == 3;
            state.focused |= column == 2;
            state.momentary |= column == 3 && !state.clicked;
            state.clicked |= column == 3;
            return state;
        }

        int column = 0;
    };

    static MString GetCellName(const char* label, int column);
    static void AddLabel(MLayout& grid, const char* text);
    MLayout& AddGrid(const char* name, int columns);

    MLayout* table;
    MLayout* rows;
};

template <typename Control, typename... Arguments>
std::array<Control*, MGalleryWindow::stateCount> MGalleryWindow::AddStates(
    const char* label, const Arguments&... arguments)
{
    AddLabel(*table, label);
    std::array<Control*, stateCount> controls;
    for (int column = 0; column < stateCount; ++column) {
        auto& control = table->Add<MPretending<Control>>(GetCellName(label, column), arguments...);
        control.column = column;
        control.SetEnabled(column != 4);
        controls[column] = &control;
    }
    return controls;
}
