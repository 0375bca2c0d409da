#pragma once

#include "gui/text/MImageSource.h"
#include "gui/text/MSTMLObject.h"

#include <optional>

// A picture of the style, or one that the document was given under a key. A missing one takes no room.
class MSTMLImage : public MSTMLObject {
public:
    explicit MSTMLImage(MImageSource source = {});
    void Read(const MSTMLAttributes& attributes) override;
    MSize GetNaturalSize(const Context& context) const override;

private:
    void PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool inverted) const override;
    const MBitmap* FindBitmap(const Context& context) const;

    std::optional<std::uint32_t> key;
    MImageSource source;
};
