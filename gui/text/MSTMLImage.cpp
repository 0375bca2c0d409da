/*
 * Shows a picture that comes either from the item's own source or, by key, from the document. The
 * lookup happens anew at each measuring and painting, so a picture registered after the markup was
 * parsed is found too.
 */
#include "gui/text/MSTMLImage.h"

#include "gui/draw/MDrawer.h"
#include "gui/raster/MBitmap.h"
#include "gui/text/MSTML.h"
#include "gui/text/MSTMLAttributes.h"

namespace {

// Up to four letters, the first in the lowest byte.
std::uint32_t PackKey(const MString& id)
{
    std::uint32_t key = 0;
    // "AB" gives 0x41 | 0x42 << 8 = 0x4241. Longer ids that share their first four letters give
    // the same key.
    for (int i = 0; i < std::min(id.Length(), 4); ++i)
        key |= std::uint32_t(id[i] & 0xFF) << 8 * i;
    return key;
}

} // namespace

MSTMLImage::MSTMLImage(MImageSource source)
    : source(std::move(source))
{
}

void MSTMLImage::Read(const MSTMLAttributes& attributes)
{
    MSTMLObject::Read(attributes);
    // The first attribute present in this order decides, and the others are ignored.
    if (const MString* bitmap = attributes.Find("bitmap"))
        source = ParseEnumName<MStdBitmap>(*bitmap);
    else if (const MString* icon = attributes.Find("icon"))
        source = ParseEnumName<MStdIcon>(*icon);
    else if (const MString* number = attributes.Find("number"))
        key = static_cast<std::uint32_t>(number->ToInteger());
    else if (const MString* id = attributes.Find("id"))
        key = PackKey(*id);
}

const MBitmap* MSTMLImage::FindBitmap(const Context& context) const
{
    // The key is optional rather than zero when absent, so 0 is a usable key. Once set, it takes
    // precedence over the source.
    const MImageSource* found = key ? context.document.FindImage(*key) : &source;
    return found ? found->Find(context.style) : nullptr;
}

MSize MSTMLImage::GetNaturalSize(const Context& context) const
{
    const MBitmap* bitmap = FindBitmap(context);
    return bitmap ? bitmap->GetSize() : MSize{};
}

void MSTMLImage::PaintObject(const Context& context, MDrawer& drawer, const MRect& area, bool) const
{
    if (const MBitmap* bitmap = FindBitmap(context))
        drawer.StretchBlt(area, *bitmap, MRect::OfSize(bitmap->GetSize()), drawer.GetEnabledAlpha());
}
