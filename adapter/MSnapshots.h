#pragma once

#include "io/xml/MXMLDocument.h"

#include <array>

// Eight settings that users and MIDI programs switch between. The plugin itself holds the current ones; their element
// here is as old as the last switch.
struct MSnapshots {
    static constexpr int count = 8;

    // The plugin's settings belong to the current one, so only the others are stored as children.
    void Store(const MXMLDocument& document);

    std::array<MXMLElement, count> items;
    int current = 0;
};
