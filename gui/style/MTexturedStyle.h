#pragma once

#include "gui/style/MBaseStyle.h"
#include "gui/style/MStyleFiles.h"

#include <map>
#include <memory>

struct MControlImages;

// The style of all windows: it paints from the pictures and fills of a definition.
//
// Resources and settings take effect with the next LoadDefinition, after which windows have to be laid out and painted
// again. `MTexturedStyle style; style.LoadDefinition();` gives the built-in look.
class MTexturedStyle : public MBaseStyle {
public:
    struct Info {
        int majorVersion = 0;
        int minorVersion = 1;
        MString name = "MTexturedStyle";
        MString description = "Universal textured style using XML definition";
        MString notice = "The built-in look is set in Roboto, under the Apache License 2.0.";
    };

    MTexturedStyle();
    ~MTexturedStyle() override;

    static Info GetInfo() { return {}; }
    MStyleFiles& GetFiles() { return files; }
    const MString& GetStyleName() const { return styleName; }

    // The settings in "Style.cfg": the style's name, the four main colours and the two resize factors. A style file
    // that is damaged gives way to the built-in style.
    static MXMLElement GetDefaultSettings();
    // Settings and presets without the mark "LabelledColors" are older: there the second colour tinted what the fourth
    // does now. This gives them the mark and the same look. The attributes are called `name` and a number.
    static void UpdateMainColors(MXMLElement& stored, const MString& name);
    void LoadSettings(const MXMLElement& stored);
    // Takes only the colours and resize factors that the settings have; the resources stay.
    void LoadColorsAndSize(const MXMLElement& settings);
    void SaveSettings(MXMLElement& settings) const;

    // Load and save a whole style file. The settings are kept in its index, and so are saved with it.
    void LoadResources(MStream& stream);
    void SaveResources(MStream& stream) const { GetResources().Save(stream); }
    MResourceTable& GetResources() const; // raises when there are none yet

    // Builds the look from the resources, or from the built-in ones when none are loaded. When it raises, the last look
    // and resources that worked remain.
    void LoadDefinition();
    MStyle* GetSmaller(double factor) override;

    ClientRectangles GetClientRectangles(const MControlLook& control) const override;
    const MCaptionLayout* GetCaptionLayout(const MControlLook& control) const override;
    MRect AdjustContentRectangle(const MControlLook& control, const MRect& content) const override;
    double TrackerPositionToValue(const MControlLook& control, int x) const override;
    MRect GetTrackerValueRectangle(const MControlLook& control) const override;
    ScrollBarSizes GetScrollBarSizes(MControlType type) const override;

    void PaintControl(const MControlLook& control, MDrawer& drawer) const override;
    void DrawItemCheckBox(MDrawer& drawer, const MRect& area, MCheckBoxState state) const override;
    void DrawItemBackground(MDrawer& drawer, const MRect& area, MControlType owner, Item item) const override;
    void DrawTreeExpander(MDrawer& drawer, const MRect& area, MPoint center, bool expanded) const override;
    void DrawTreeLine(MDrawer& drawer, MPoint from, MPoint to) const override;
    void DrawFlatButton(MDrawer& drawer, const MRect& area, MDrawState state) const override;
    void DrawTab(MDrawer& drawer, const MRect& area, bool selected) const override;
    void DrawMenuBarItem(MDrawer& drawer, const MRect& area, Item item) const override;
    void DrawVerticalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const override;
    void DrawHorizontalSplitter(MDrawer& drawer, const MRect& area, bool pressed) const override;

private:
    void LoadSmaller(const MTexturedStyle& whole, int percent);
    MSize GetBorderSize(MControlType type) const override;
    void PaintSizeGrip(const MControlLook& control, MDrawer& drawer) const;

    MStyleFiles files;
    MString styleName;
    std::shared_ptr<MResourceTable> resources;
    std::shared_ptr<MResourceTable> shownResources; // those of the last definition that could be read
    std::unique_ptr<MControlImages> images;
    std::map<int, std::unique_ptr<MTexturedStyle>> smaller; // by percent of this one's size
};
