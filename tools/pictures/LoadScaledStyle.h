/*
 * Builds the default textured style at a given size; the scale has to be in the settings before
 * LoadSettings reads them.
 */
#pragma once

#include "gui/style/MTexturedStyle.h"
#include "io/xml/MXMLElement.h"

// The built-in style at a scale; 2 is 200 %.
inline std::unique_ptr<MTexturedStyle> LoadScaledStyle(double scale)
{
    MXMLElement settings = MTexturedStyle::GetDefaultSettings();
    settings.SetDoubleAttribute("ResizeX", scale);
    settings.SetDoubleAttribute("ResizeY", scale);
    auto style = std::make_unique<MTexturedStyle>();
    style->LoadSettings(settings);
    style->LoadDefinition();
    return style;
}
