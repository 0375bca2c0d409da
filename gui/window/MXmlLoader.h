#pragma once

#include "core/text/MString.h"

#include <span>

class MControl;
class MXMLElement;

// Builds layouts and controls from the children of a description, for MControl::LoadFromXml:
//
//     <window caption="Rename">
//         <bottom><button id="ok" icon="ok" modalvalue="ok"/></bottom>
//         <edit id="name" clientlayout="1"/>
//     </window>
//
// A control inside a layout's element goes to the newest layout of its parent; any other one is free. Names are found
// without regard to case, and unknown ones are skipped. After an error, what has been built stays.
class MXmlLoader {
public:
    // The kinds of controls are known only above this folder: see MWindows::Services.
    struct Creator {
        const char* name;
        MControl& (*create)(MControl& parent);
    };

    // Far beyond any real window.
    static constexpr int maximalElements = 4096;
    static constexpr int maximalLevels = 64;
    // Raises when the description has more of either.
    static void CheckBounds(const MXMLElement& description);

    enum class Placing { Free, InLayout };
    static void CreateChildren(MControl& control, const MXMLElement& element, Placing placing = Placing::Free);
};
