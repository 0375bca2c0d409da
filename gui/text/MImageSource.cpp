#include "gui/text/MImageSource.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/MBitmap.h"

MImageSource::MImageSource(MStdIcon icon)
    : source(icon)
{
}

MImageSource::MImageSource(MStdBitmap bitmap)
    : source(bitmap)
{
}

MImageSource::MImageSource(const MBitmap* borrowed)
    : source(borrowed)
{
}

MImageSource::MImageSource(std::shared_ptr<const MBitmap> shared)
    : source(std::move(shared))
{
}

MImageSource::MImageSource(MBitmap&& taken)
    : MImageSource(std::make_shared<const MBitmap>(std::move(taken)))
{
}

MImageSource::MImageSource(Function function)
    : source(std::make_shared<const Function>(std::move(function)))
{
}

const MBitmap* MImageSource::Find(const MDrawer& drawer) const
{
    struct Finder {
        const MDrawer& drawer;

        const MBitmap* operator()(std::monostate) const { return nullptr; }
        const MBitmap* operator()(MStdIcon icon) const { return &drawer.GetIcon(icon); }
        const MBitmap* operator()(MStdBitmap bitmap) const { return &drawer.GetBitmap(bitmap); }
        const MBitmap* operator()(const MBitmap* borrowed) const { return borrowed; }
        const MBitmap* operator()(const std::shared_ptr<const MBitmap>& shared) const { return shared.get(); }
        const MBitmap* operator()(const std::shared_ptr<const Function>& function) const
        {
            return function && *function ? (*function)() : nullptr;
        }
    };
    return std::visit(Finder{ drawer }, source);
}
