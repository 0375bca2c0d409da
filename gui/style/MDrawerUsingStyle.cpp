/*
 * Answers what a control asks while it draws or measures, filling in the control's own font and
 * the alpha for its enabled state.
 */
#include "gui/style/MDrawerUsingStyle.h"

MDrawerUsingStyle::MDrawerUsingStyle(MBitmap& target, const MStyle& style, const MControlLook& control, MStdFont font)
    : MDrawerToMBitmap(target)
    , style(style)
    , control(control)
    , ownFont(font)
{
    SetTextShadowAlpha(style.GetTextShadowAlpha(control.type));
}

MDrawerUsingStyle::MDrawerUsingStyle(const MStyle& style, const MControlLook& control, MStdFont font)
    : style(style)
    , control(control)
    , ownFont(font)
{
}

const MFont& MDrawerUsingStyle::GetFont(MStdFont font) const
{
    // controlFont stands for the font given to the constructor; other ids go to the style
    // unchanged.
    return style.GetFont(font == controlFont ? ownFont : font);
}

int MDrawerUsingStyle::GetEnabledAlpha() const
{
    return style.GetMetric(control.state.enabled ? MLayoutSpace::AlphaEnabled : MLayoutSpace::AlphaDisabled);
}
