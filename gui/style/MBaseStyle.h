#pragma once

#include "gui/style/MStyle.h"
#include "gui/style/definition/MBaseDefinition.h"

// The half of a style that doesn't paint: answers from the tables of its definition, and the geometry of borders and
// captions. Ids that the tables lack give the text colour, an empty picture, the normal font or the arrow.
class MBaseStyle : public MStyle {
public:
    const MBitmap& GetIcon(MStdIcon id) const override { return base.icons.GetOr(id, noPicture); }
    const MBitmap& GetBitmap(MStdBitmap id) const override { return base.bitmaps.GetOr(id, noPicture); }
    const MFont& GetFont(MStdFont id) const override { return base.fonts.GetOr(id, base.fonts[MStdFont::Normal]); }
    const MCursor& GetCursor(MStdCursor id) const override;

    MColor GetColor(MStdColor id) const override { return base.colors.GetOr(id, base.colors[MStdColor::Text]); }
    MColor GetColor(MStdColor id, const MControlLook& control) const override;
    MColor ApplyStateAlpha(MColor color, MDrawState state) const override;
    std::optional<bool> InvertsColors(MControlType type) const override { return GetType(type).invert; }
    std::uint8_t GetTextShadowAlpha(MControlType type) const override { return GetType(type).textShadowAlpha; }

    int GetMetric(MLayoutSpace id) const override { return base.metrics.GetOr(id, 0); }
    int ResizeX(int size) const override { return base.scale.ResizeX(size); }
    int ResizeY(int size) const override { return base.scale.ResizeY(size); }
    const MStyleScale& GetScale() const { return base.scale; }

    MSize AddBorders(const MControlLook& control, MSize size) const override;
    MSize RemoveBorders(const MControlLook& control, MSize size) const override;
    MSize ClientToControlSize(const MControlLook& control, MSize client) const override;
    ClientRectangles GetClientRectangles(const MControlLook& control) const override;
    MSize GetMinimalClientSize(const MControlLook& control) const override;
    MSize GetDefaultControlSize(MControlType type) const override;
    MSize GetCollapsedSize(const MControlLook& control) const override;
    bool IsPointInControl(const MControlLook& control, MPoint point) const override;
    bool IsPointInCaption(const MControlLook& control, MPoint point) const override;
    MStdCursor GetScrollBarCursor(const MControlLook& control, MPoint point) const override;

protected:
    // The border of a control type, on each side.
    virtual MSize GetBorderSize(MControlType type) const = 0;

    MBaseDefinition base;

private:
    const MBaseDefinition::Type& GetType(MControlType type) const;
    MSize GetBorder(const MControlLook& control) const;
    int GetTopBorder(const MControlLook& control) const;

    const MBitmap noPicture{};
};
