#pragma once

#include "gui/controls/MPanel.h"

class MButton;
class MEdit;

// A keyboard on the screen, for fingers and pens. It has the keys that its edit has a use for when it is made, and
// sends it what a real keyboard would. Nothing in it takes the focus.
class MKeyboardControl : public MPanel {
public:
    MKeyboardControl(MControl* parent, MEdit& target);

private:
    struct Indents {
        int left;
        int right;
    };

    void AddCapitalsPanel();
    void AddLetters();
    void AddNumbers(bool alone);
    void AddEditingKeys(bool multiLine);
    void AddSpecialCharacters();

    MLayout& AddPanel(const char* name, int ratio);
    void AddGap();
    MLayout& AddRow(MLayout& panel, const char* name, Indents indents);
    void AddKeyRow(MLayout& panel, const char* characters, Indents indents = { 0, 0 });
    MButton& AddKey(MLayout& row, MString name, MContentData content);

    MEdit* GetTarget() const;
    bool WantsCapital(const MEdit& edit) const;
    void OnCharacterKey(const MOnClickParams& click);
    void OnSpecialKey(const MOnClickParams& click);

    const MControlRef target;
    MLayout& panels;
    bool autoCaps = true;
    bool capsLock = false;
};
