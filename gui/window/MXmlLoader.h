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
// A control inside a layout's element is added to its parent's newest layout; other controls belong to no layout.
// Element names are compared without regard to case, and unknown ones are skipped. After an error, what has been built
// so far stays.
class MXmlLoader {
public:
    // Creates the control for one element name. Higher folders register these in MWindows::Services, since this one
    // doesn't know the kinds of controls.
    struct Creator {
        const char* name;
        MControl& (*create)(MControl& parent);
    };

    // Limits for a description, far beyond what any real window needs.
    static constexpr int maximalElements = 4096;
    static constexpr int maximalLevels = 64;
    // Raises when the description has too many elements or is nested too deeply.
    static void CheckBounds(const MXMLElement& description);

    enum class Placing { Free, InLayout };
    static void CreateChildren(MControl& control, const MXMLElement& element, Placing placing = Placing::Free);
};
