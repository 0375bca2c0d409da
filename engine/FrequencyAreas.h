#pragma once

#include "core/text/MString.h"

#include <cstdint>
#include <vector>

class MXMLDocument;

// A named part of the spectrum that the user marks in the graph, such as where a voice or an instrument sits.
struct FrequencyArea {
    void Store(const MXMLDocument& document);

    MString name = "Undefined";
    double lowest = 2; // decimal logarithms of hertz
    double highest = 2;
    std::uint32_t color = 0xFF000064; // red, green, blue and opacity, from the highest byte on
    bool isEnabled = true;
    int row = 0; // the lowest one
    int height = 1; // rows
};

struct FrequencyAreas {
    void Store(const MXMLDocument& document);

    std::vector<FrequencyArea> items;
    int rowHeight = 20;
    bool startsOnTop = false;
    bool invertsRows = false;
    bool maximizesRows = true; // they fill the graph
    double opacity = 0.5;
};
