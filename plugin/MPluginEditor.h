#pragma once

#include "core/MObject.h"
#include "values/geometry/MSize.h"

// The plugin's editor, as far as the plugin itself has to do with it. All of it is for the GUI thread.
class MPluginEditor : public MObject {
public:
    // Called again and again while the editor is open: it shows whatever has changed.
    virtual void Actualise() { }
    virtual void Resize(MSize size) = 0;
};
