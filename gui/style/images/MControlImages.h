#pragma once

#include "gui/style/images/MButtonImages.h"
#include "gui/style/images/MCheckBoxImages.h"
#include "gui/style/images/MItemCheckIcons.h"
#include "gui/style/images/MItemSelectionImages.h"
#include "gui/style/images/MPanelImages.h"
#include "gui/style/images/MRotatorImages.h"
#include "gui/style/images/MScrollBarImages.h"
#include "gui/style/images/MTabSetImages.h"
#include "gui/style/images/MTrackerImages.h"
#include "gui/style/images/MTreeLines.h"

struct MBaseDefinition;

// The images of all controls: one member for each section of a definition.
struct MControlImages {
    // Raises when something that is required is missing or damaged.
    void Read(const MStyleSource& source);
    // Raises the default and minimal sizes of controls to what their images need.
    void ExtendControlSizes(MBaseDefinition& base) const;

    // Null for the types that can't have a caption.
    const MPanelImages* FindPanel(MControlType type) const;
    // Null for the types that show nothing.
    const MImageStates* FindBody(MControlType type) const;
    const MScrollBarImages& GetScrollBar(MControlType type) const;

    MPanelImages window;
    MPanelImages panel;
    MPanelImages control; // also for lists and trees
    MPanelImages edit; // also for switchers
    MPanelImages menu;
    MButtonImages button;
    MButtonImages defaultButton; // only its pictures count
    MButtonImages captionButton;
    MButtonImages flatButton;
    MCheckBoxImages checkBox;
    MCheckBoxImages radioButton;
    MTrackerImages tracker;
    MTrackerImages progressBar;
    MRotatorImages rotator;
    MRotatorImages knob;
    MScrollBarImages horizontalScrollBar;
    MScrollBarImages verticalScrollBar;
    MTabSetImages tabSet;
    MTabSetImages menuBar;
    MItemCheckIcons itemChecks;
    MItemSelectionImages listItems;
    MItemSelectionImages menuItems;
    MTreeLines tree;
    MImageStates verticalSplitter;
    MImageStates horizontalSplitter;
};
