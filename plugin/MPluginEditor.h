#pragma once

#include "core/MObject.h"
#include "plugin/MEditorSize.h"

// The plugin's open editor, as far as the plugin itself has to do with it.
class MPluginEditor : public MObject {
public:
    // Settings changed as a whole, on whatever thread the host loads them: this may only ask the window thread to
    // paint.
    virtual void Repaint() = 0;
    // Window thread.
    virtual void Resize(const MEditorSize& size) = 0;
};
