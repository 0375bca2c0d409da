#pragma once

#include "values/geometry/MColor.h"
#include "values/geometry/MRect.h"

#include <span>
#include <vector>

// A picture in memory: rows of pixels from top to bottom without gaps, and the rectangle to which drawing is confined.
// The colours are not multiplied by their alpha.
class MBitmap {
public:
    // A surface is what a window or a control is painted into. Pictures are laid on it as the screen would do it:
    // transparent pixels leave it alone, and its own alpha grows. On an image they follow the rules of Blend.h.
    enum class Kind { Image, Surface };

    MBitmap() = default;
    explicit MBitmap(MSize size, Kind kind = Kind::Image) { Create(size, kind); }
    MBitmap(const MBitmap&) = default;
    MBitmap(MBitmap&& other) noexcept { *this = std::move(other); }
    MBitmap& operator=(const MBitmap&) = default;
    MBitmap& operator=(MBitmap&& other) noexcept;

    // Does nothing when the bitmap has that size already. New pixels are transparent black. Without memory for them it
    // raises and leaves the bitmap empty.
    void Create(MSize newSize, Kind newKind = Kind::Image);
    void Free() { *this = MBitmap(); }
    // Scales the picture, which becomes a surface. 0 by 0 keeps it as it is.
    void Resize(MSize newSize);

    int GetWidth() const { return size.width; }
    int GetHeight() const { return size.height; }
    MSize GetSize() const { return size; }
    MRect GetRect() const { return MRect::OfSize(size); }
    bool IsEmpty() const { return pixels.empty(); }
    bool IsSurface() const { return kind == Kind::Surface; }

    // The clip rectangle always lies inside the bitmap.
    const MRect& GetClipRect() const { return clip; }
    void SetClipRect(const MRect& rect) { clip = rect.Intersected(GetRect()); }
    void ResetClipping() { clip = GetRect(); }

    // These do no bounds checks and no clipping.
    MColor* GetRow(int y) { return pixels.data() + std::ptrdiff_t(y) * size.width; }
    const MColor* GetRow(int y) const { return pixels.data() + std::ptrdiff_t(y) * size.width; }
    MColor& At(int x, int y) { return GetRow(y)[x]; }
    const MColor& At(int x, int y) const { return GetRow(y)[x]; }
    std::span<MColor> GetPixels() { return pixels; }
    std::span<const MColor> GetPixels() const { return pixels; }

    // Copies pixels with their alpha, within the clip rectangle and the source, and returns the area that was copied.
    MRect CopyRectFrom(const MRect& destination, const MBitmap& source, MPoint from);

    // These change the whole picture, whatever the clip rectangle.
    void Fill(MColor color);
    void FlipVertical();
    void Blur(float amount); // 0 to 1
    // Every pixel moves towards the hue of the colour, or its hue and saturation, by the alpha of the colour.
    void ApplyColorModifier(MColor color);
    void ApplyColorModifierWithSaturation(MColor color);
    void ChangeSaturation(int offset, float factor);

private:
    MSize size;
    MRect clip;
    Kind kind = Kind::Image;
    std::vector<MColor> pixels;
};
