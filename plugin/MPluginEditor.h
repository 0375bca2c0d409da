#pragma once

#include "core/MObject.h"
#include "values/geometry/MSize.h"

// The plugin's editor, as far as the plugin itself has to do with it. All of it is for the window thread.
class MPluginEditor : public MObject {
public:
    // Some parameters have other values.
    virtual void Actualise() { }
    // Settings have changed as a whole.
    virtual void Repaint() = 0;
    virtual void Resize(MSize size) = 0;
};
