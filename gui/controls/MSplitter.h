#pragma once

#include "gui/controls/MPanel.h"
#include "gui/controls/MSplitterAxis.h"

// A grid of controls whose separators the user drags. Columns and rows keep their proportions when its size changes,
// and when its window is opened again.
//
//     splitter.SetGridSize(2, 1);
//     splitter.SetCell(0, 0, &splitter.Add<MPanel>("left"));
class MSplitter : public MPanel {
public:
    explicit MSplitter(MControl* parent, MString name = {}, Frame frame = Frame::None);

    // Controls in cells that are removed remain children of the splitter.
    void SetGridSize(int columnCount, int rowCount);
    // Puts a child of the splitter, or null, into a cell. The control's layout ratios become the proportions of its
    // column and row.
    void SetCell(int column, int row, MControl* control);
    MControl* GetCell(int column, int row) const { return cells.at(row).at(column).Get(); }

    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override;
    MStdCursor GetCursor(MPoint point) const override;
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    // Fills the cells, row by row, with the children that the splitter has at that time.
    void LoadFromXml(const MXMLElement& element) override;

protected:
    bool OnEvent(const MSystemEvent& event) override;
    bool PreviewEvent(MControl* target, const MSystemEvent& event) override;
    void UpdateClientRectangle() override;
    void Paint(MDrawer& drawer) override;

private:
    // Identifies separators by the index of the column or row before them. Where two cross, both are set.
    struct Separators {
        std::optional<int> column, row;

        bool IsAny() const { return column || row; }
        bool operator==(const Separators&) const = default;
    };

    void ComputeMinimalSizes();
    MPoint ToGrid(MPoint point) const { return point - GetClientRect().Position(); }
    Separators HitTestSeparator(MPoint point) const;
    void SetActive(Separators separators);
    void BeginDrag(MPoint point);
    void DragTo(MPoint point);
    void PaintSeparators(MDrawer& drawer, MAxis axis) const;

    MSplitterAxis columns, rows;
    std::vector<std::vector<MControlRef>> cells; // by row
    Separators active; // under the mouse
    std::optional<MPoint> grab; // during a drag: the offset from the active separators to the mouse
};
