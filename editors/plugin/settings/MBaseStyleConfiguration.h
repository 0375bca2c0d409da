#pragma once

#include "gui/style/MTexturedStyle.h"
#include "gui/window/MWindow.h"
#include "io/xml/MXMLElement.h"
#include "values/MLive.h"

// The window "Style configuration", with the four main colours and their presets. Every change shows at once, in all
// windows of the style; closing it other than by "ok" undoes the changes.
class MBaseStyleConfiguration : public MWindow {
public:
    // Shows the window modally. True when it was closed by "ok"; otherwise the style is as before.
    static bool ShowConfiguration(MControl& owner, MTexturedStyle& style);

protected:
    struct Settings {
        MString styleName;
        std::array<MColor, 4> colors = {};
        double resizeX = 1;
        double resizeY = 1;
    };

    // Makes an empty window, for the Add... operations to fill.
    MBaseStyleConfiguration(MControl& owner, MTexturedStyle& style);

    void AddMainColors(MControl& panel); // also adds their preset bar
    void AddOkAndCancel(MLayout& row);
    bool Run();

    MTexturedStyle& style;
    const MLive<Settings> settings;

private:
    // Where a window was when this one opened.
    struct WindowPlace {
        MControlRef window;
        MRect place;
    };

    // Adds "Load definition" and "Save definition", which keep the whole look in a style file that the user chooses
    // (MBaseStyleConfigurationFiles.cpp).
    void AddDefinitionButtons(MLayout& row);
    void OnLoadDefinition();
    void OnSaveDefinition();

    void TakeSettingsOfStyle();
    void ApplySettings();
    void OnCancel();
    void ShowNewLook();
    void FitWindowsToScale();

    MXMLElement snapshot; // the style's settings when the window opened
    const MStyleScale firstScale;
    std::vector<WindowPlace> firstPlaces;
    MEvent<MOnNotifyParams> onSettingsChange;
};
