#pragma once

#include "core/MObject.h"
#include "plugin/MEditorSize.h"

// The plugin's open editor, as far as the plugin itself has to do with it. It is called on the window thread.
class MPluginEditor : public MObject {
public:
    // Settings changed as a whole.
    virtual void Repaint() = 0;
    virtual void Resize(const MEditorSize& size) = 0;
};
