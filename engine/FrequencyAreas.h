#pragma once

#include "core/text/MString.h"
#include "values/descriptions/MSettingOf.h"
#include "values/geometry/MColor.h"

#include <vector>

// A named part of the spectrum that the user marks in the graph, such as where a voice or an instrument sits.
struct FrequencyArea {
    static const MSettingOf<FrequencyArea> lowestSetting, highestSetting, rowSetting, heightSetting;

    void Store(const MXMLDocument& document);

    MString name = "Undefined";
    double lowest = 2; // decimal logarithms of hertz
    double highest = 2;
    MColor color = MColor::FromRGB(0xFF0000).WithAlpha(100);
    bool isEnabled = true;
    int row = 0; // the lowest row that the area covers
    int height = 1; // rows

    bool operator==(const FrequencyArea&) const = default;
};

struct FrequencyAreas {
    static const MSettingOf<FrequencyAreas> rowHeightSetting, startsOnTopSetting, invertsRowsSetting,
        maximizesRowsSetting, opacitySetting;

    void Store(const MXMLDocument& document);

    std::vector<FrequencyArea> items = {};
    int rowHeight = 20;
    bool startsOnTop = false;
    bool invertsRows = false;
    bool maximizesRows = true; // the rows fill the graph's height
    double opacity = 0.5;

    bool operator==(const FrequencyAreas&) const = default;
};
