#pragma once

#include "gui/values/MDraggableValue.h"

// A dial that is dragged up and down, with its value below it.
class MRotator : public MDraggableValue {
public:
    explicit MRotator(MControl* parent, MString name = {}, MValueHandle value = {});

    MStretchFlags GetStretchFlags() const override { return {}; }
    void WriteHelp(MXMLElement& help) const override;
};
