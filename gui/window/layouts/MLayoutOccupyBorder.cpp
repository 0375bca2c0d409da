#include "gui/window/layouts/MLayoutOccupyBorder.h"

#include "core/NotImplemented.h"
#include "gui/window/MDescriptionReader.h"

void MLayoutOccupyBorder::AddControl(MControl&)
{
    ThrowNotImplemented("add control to occupy-space layout");
}

MRect MLayoutOccupyBorder::Arrange(const MRect& area)
{
    return { area.left + margins.left, area.top + margins.top, std::max(1, area.width - margins.left - margins.right),
        std::max(1, area.height - margins.top - margins.bottom) };
}

void MLayoutOccupyBorder::ComputeSize(MSizeNeeds& needs, Measure)
{
    needs.Consume(MAxis::Horizontal, margins.left + margins.right);
    needs.Consume(MAxis::Vertical, margins.top + margins.bottom);
    needs.Require(MAxis::Vertical, margins.top + margins.bottom);
    needs.ClearTrails();
}

void MLayoutOccupyBorder::LoadFromXml(const MXMLElement& element)
{
    MLayout::LoadFromXml(element);
    const MDescriptionReader reader(element);
    reader.ReadPixels("x1", margins.left);
    reader.ReadPixels("y1", margins.top);
    reader.ReadPixels("x2", margins.right);
    margins.bottom = margins.top;
}
