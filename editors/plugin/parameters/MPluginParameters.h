#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/controls/MPanel.h"

class MPlugin;
class MScroller;

// The controls for the table of an effect's parameters, laid out as their records say, around those that the effect
// adds by hand. They follow the records in the one pass, and what the user does with them reaches the effect.
class MPluginParameters : public MPanel {
public:
    // Which records the panel shows: those of the editor itself, or those of the window "Advanced settings".
    enum class Part { Standard, Advanced };

    struct Setup {
        Frame frame = Frame::None;
        bool isScrollable = false;
        bool areGroupsCollapsable = false; // even groups whose records don't ask for it
        // The standard panel stands at the left, and the effect's own controls get no room.
        bool isStandardAtLeft = false;
    };

    MPluginParameters(MControl* parent, MString name, const Setup& setup);
    ~MPluginParameters() override;

    // Builds the controls for an effect, unless it is the same as before; null empties the panel. The effect has to
    // outlive the controls.
    void BuildContainer(MPlugin* newSource, Part newPart = Part::Standard);

    // The panels for controls made by hand. The right one exists only where the effect has asked for split panels.
    MControl* GetUserPanel() const { return userPanel.Get(); }
    MControl* GetRightPanel() const { return rightPanel.Get(); }

    // Posted with the index of a record that the user has changed, here or in the advanced window.
    MEvent<MOnItemParams<int>> onParameterChange;

protected:
    // Like onParameterChange, but called at once, after the effect has been told.
    virtual void OnParameterChanged(int /*index*/) { }

private:
    friend class MAutomaticEditorBuilder;

    void ClearControlTable();
    void OnValueChanged(int index);
    void CreateAdvancedWindow();
    void OnShowAdvanced();

    const Setup setup;
    MPlugin* source = nullptr;
    Part part = Part::Standard;

    MScroller* scroller = nullptr;
    MControl* fillContainer;
    MControlRef userPanel, rightPanel;

    std::unique_ptr<MPluginParameters> advanced;
    MPluginParameters* mainPanel = this;
};
