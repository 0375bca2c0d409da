#pragma once

#include "gui/style/StyleNames.h"

#include <functional>
#include <memory>
#include <variant>

class MBitmap;
class MDrawer;

// Where a picture comes from. Those of the style are looked up when they are used, and so follow its changes.
class MImageSource {
public:
    using Function = std::function<const MBitmap*()>;

    MImageSource() = default;
    MImageSource(MStdIcon icon);
    MImageSource(MStdBitmap bitmap);
    // Borrows a bitmap, which must outlive all copies of this source.
    MImageSource(const MBitmap* borrowed);
    // These two share ownership of the bitmap among all copies of this source.
    MImageSource(std::shared_ptr<const MBitmap> shared);
    MImageSource(MBitmap&& taken);
    explicit MImageSource(Function function);

    bool IsSet() const { return source.index() != 0; }
    // Null when there is none.
    const MBitmap* Find(const MDrawer& drawer) const;

private:
    // The function is shared, so that copying can't fail: a variant of g++ 12 crashes when its copy of one does.
    std::variant<std::monostate, MStdIcon, MStdBitmap, const MBitmap*, std::shared_ptr<const MBitmap>,
        std::shared_ptr<const Function>>
        source;
};
