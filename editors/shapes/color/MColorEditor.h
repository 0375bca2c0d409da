#pragma once

#include "editors/shapes/MWorkingCopy.h"
#include "gui/controls/MPanel.h"

class MColorEditorField;
class MEdit;

// Everything to pick one colour with: palette, field, components, hexadecimal text, clipboard and presets. What is left
// of its area shows the colour. It posts onNotify when the user has changed the colour.
class MColorEditor : public MPanel {
public:
    MColorEditor(MControl* parent, MString name, const MLive<MColor>& color);
    explicit MColorEditor(MControl* parent, MString name = {}); // with a colour of its own

    MColor GetShownColor() const { return *color; }
    void SetColor(MColor newColor); // doesn't notify
    // Undoes the user's changes.
    void Revert();

    void Copy() const;
    void Paste(); // raises when the clipboard holds no colour

    MSize GetContentSize() override { return { ScaleX(32), ScaleY(32) }; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

protected:
    void Paint(MDrawer& drawer) override;

private:
    void CreateCaptionButtons();
    void CreatePalette();
    void CreateComponents();

    void Choose(MColor chosen);
    void ChooseHSV(MColor::HSV chosen);
    void ShowColor();

    const MWorkingCopy<MColor> color;
    MColorEditorField* field = nullptr; // holds hue, saturation and value, which black and grey would lose in RGB
    MEdit* hex = nullptr;
};
