#pragma once

#include "core/events/MOnItemParams.h"
#include "gui/controls/MNotify.h"
#include "gui/text/MContentData.h"
#include "gui/window/MControl.h"
#include "values/MValueStorage.h"

#include <deque>

class MMenu;

// A row of tabs, of which one is selected; a change posts onNotify. A tab may have a page, anywhere in the window, that
// is visible only while the tab is selected. With any other control type than TabSet it looks plain.
class MTabSet : public MControl {
public:
    enum class Mode {
        Scrolling, // each tab has its own width; buttons at both ends and a menu lead to those that don't fit
        FitAll, // they share the width equally
    };

    struct Tab {
        MContentData content;
        MControlRef page = {};
        int width = 0; // the width of the content; 0 to measure it
        bool* check = nullptr; // shown as a mark that a click inverts
    };

    explicit MTabSet(MControl* parent, MString name = {}, Mode mode = Mode::Scrolling);
    ~MTabSet() override;

    Tab& AddTab(MContentData content, MControl* page = nullptr, int width = 0);
    Tab& AddTab(const MString& text, MControl* page = nullptr);
    int GetTabCount() const { return static_cast<int>(tabs.size()); }
    void SetMode(Mode newMode);

    int GetSelected() const { return selection.Get(); }
    void SetSelected(int index, MNotify notify = MNotify::No); // the index is clamped
    // Keeps the selection in that field from now on. It then counts as a setting, which the state file restores only in
    // windows that save values.
    void SetSelectedVariable(MValueStorage<int> variable);

    MRect GetTabRect(int index) const;
    int TabAt(MPoint point) const; // -1 for none
    void ScrollToTab(int index);

    // Call it after changing the selection's field or a tab from outside.
    void Actualise() override;
    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override;
    MStdCursor GetCursor(MPoint point) const override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    MEvent<MOnItemParams<int>> onCheck; // with the index of the tab

protected:
    virtual void DrawTabContent(MDrawer& drawer, int index, const MRect& area);
    virtual void ShowTabMenu();

    bool OnEvent(const MSystemEvent& event) override;
    bool PreviewEvent(MControl* target, const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void Paint(MDrawer& drawer) override;

private:
    // The style's margins left and right of a tab's content, and by how much neighbouring tabs overlap.
    struct Ends {
        int left, right, overlap;
    };

    Ends GetEnds() const;
    const MRect& GetTabArea() const { return GetClientRect(); }
    MRect GetPaintRect(int index) const;
    MRect GetCheckRect(int index) const;
    MSize MeasureTab(const Tab& tab, const MDrawer& drawer) const;
    MControl* GetSelectedPage() const;
    MControl& AddScrollButton(MLayout& strip, const char* name, MStdIcon icon);
    void ShowSelectedPage();
    void UpdateScrollButtons();
    void PaintTab(MDrawer& drawer, int index);

    void ClickAt(MPoint point);
    void SetHovered(int index);
    void OnScrollLeft(const MOnClickParams&);
    void OnScrollRight(const MOnClickParams&);
    void OnMenuClosed(const MOnNotifyParams&);

    std::deque<Tab> tabs; // a deque, so that references to tabs stay valid
    std::vector<int> widths; // of their contents, as last arranged
    MValueStorage<int> selection;
    Mode mode;
    int hovered = -1;
    int scrollOffset = 0;
    MControl* leftButton;
    MControl* rightButton;
    std::unique_ptr<MMenu> menu;
};
