#pragma once

#include "gui/style/MTexturedStyle.h"
#include "gui/window/MWindow.h"
#include "io/xml/MXMLElement.h"
#include "values/MLive.h"

// "Style configuration" with the four main colours and their presets. Every change shows at once, in all windows of the
// style; any end but "ok" takes the changes back.
class MBaseStyleConfiguration : public MWindow {
public:
    // Modal. True when the style has been touched, even if only to restore it.
    static bool ShowConfiguration(MControl& owner, MTexturedStyle& style);

protected:
    struct Settings {
        MString styleName;
        std::array<MColor, 4> colors = {};
        double resizeX = 1;
        double resizeY = 1;
    };

    // An empty window.
    MBaseStyleConfiguration(MControl& owner, MTexturedStyle& style);

    void AddMainColors(MControl& panel); // and their preset bar
    void AddOkAndCancel(MLayout& row);
    bool Run();

    MTexturedStyle& style;
    const MLive<Settings> settings;

private:
    // The size that a window had when this one was built.
    struct WindowSize {
        MControlRef window;
        MSize size;
    };

    // The whole look with its main colours, in a style file that the user chooses (MBaseStyleConfigurationFiles.cpp).
    void AddDefinitionButtons(MLayout& row);
    void OnLoadDefinition();
    void OnSaveDefinition();

    void TakeSettingsOfStyle();
    void ApplySettings();
    void OnCancel();
    void ShowNewLook();
    void FitWindowsToScale();

    MXMLElement snapshot; // of the style's settings
    const MStyleScale firstScale;
    std::vector<WindowSize> firstSizes;
    bool changed = false;
    MEvent<MOnNotifyParams> onSettingsChange;
};
