#include "gui/dialogs/MDialogText.h"

#include "gui/style/MDrawerUsingStyle.h"
#include "gui/window/MTopLevel.h"

#include <cmath>

MDialogText::MDialogText(MControl* parent, MString name, MContentData text)
    : MStaticMultiLine(parent, std::move(name), std::move(text))
{
    layout.border = { ScaleX(10), ScaleY(10) };
}

MSize MDialogText::GetContentSize()
{
    constexpr double aspect = 5;
    const MDrawerUsingStyle drawer = CreateDrawer();
    const MSize natural = content.Measure(drawer);
    const int forShape = static_cast<int>(std::sqrt(aspect * natural.width * natural.height));
    const int wanted = std::max({ ScaleX(360), forShape, content.MeasureMinimalWidth(drawer) });
    const int width = std::min(wanted, GetTopLevel().GetWorkArea().width / 2);
    return { width, content.MeasurePlastic(drawer, width).height };
}
