#pragma once

#include "engine/FrequencyAreas.h"
#include "gui/window/MWindow.h"
#include "values/MLive.h"

class MAreaList;
class MEdit;

// The window "Area settings": the list of the areas, the properties of the selected one, and how all are laid out.
class MAreasEditor final : public MWindow {
public:
    MAreasEditor(MControl& owner, const MLive<FrequencyAreas>& areas);

private:
    void AddProperties(MControl& parent);
    void OnAddArea();

    MAreaList* list;
    MEdit* nameEdit;
};

// Lets the button show the menu of the area presets, whose "Edit" opens the window.
void ConnectAreasButton(MControl& button, const MLive<FrequencyAreas>& areas);
