#include "gui/style/definition/MStyleSource.h"

#include "gui/style/ScaledPictures.h"
#include "gui/style/definition/Attributes.h"

MStyleSource::MStyleSource(const MResourceTable& resources)
    : resources(resources)
{
    for (int i = 0; i < std::ssize(tintColors); ++i)
        tintColors[i] = ReadColor(GetRoot(), GetTintColorName(i), MColor::FromRGB(0xFFFFFF));
    scale = { .x = MStyleScale::Limit(ReadNumber(GetRoot(), "ResizeX", 1)),
        .y = MStyleScale::Limit(ReadNumber(GetRoot(), "ResizeY", 1)),
        .all = ReadFlag(GetRoot(), "scaleall") };
}

MString MStyleSource::GetTintColorName(int index)
{
    constexpr int mainCount = std::tuple_size_v<MMainColors>;
    return index < mainCount ? MString("maincolor") + MString::FromInt64(index)
                             : MString("fixedcolor") + MString::FromInt64(index - mainCount);
}

MBitmap MStyleSource::LoadIcon(const MString& id) const
{
    return scale.ScalesIcons() && !scale.all ? Load(id, scale.x, scale.y) : LoadPicture(id);
}

MBitmap MStyleSource::LoadPicture(const MString& id) const
{
    return Load(id, scale.GetPictureZoom(), scale.GetPictureZoom());
}

MBitmap MStyleSource::LoadFrame(const MString& id) const
{
    return Load(id, scale.GetFrameZoom(), scale.GetFrameZoom());
}

int MStyleSource::ReadMeasure(const MXMLElement& element, const MString& name, int absent) const
{
    return scale.Zoom(ReadInteger(element, name, absent));
}

MBitmap MStyleSource::Load(const MString& id, double zoomX, double zoomY) const
{
    return resources.Has(id) ? LoadScaledPicture(resources, id, zoomX, zoomY) : MBitmap({ 1, 1 });
}
