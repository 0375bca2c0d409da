#pragma once

#include "hosts/vst3/MAudioPluginVST3Adapter.h"
#include "platform/vst3/PlugView.h"

// A view of the plugin's editor. A host may have several, but there is one window: the view that was attached last has
// it. The window outlives them all.
class MAudioPluginVST3Adapter::MEditor : public Steinberg::PlugView {
public:
    explicit MEditor(MAudioPluginVST3Adapter& adapter);

    Steinberg::Result attached(void* parent, const char* type) override;
    Steinberg::Result removed() final;
    Steinberg::Result onKeyDown(char16_t key, std::int16_t keyCode, std::int16_t modifiers) override;
    Steinberg::Result onKeyUp(char16_t key, std::int16_t keyCode, std::int16_t modifiers) override;

    Steinberg::Result getSize(Steinberg::ViewRect* size) override;
    Steinberg::Result onSize(Steinberg::ViewRect* newSize) override;
    Steinberg::Result canResize() override { return Steinberg::kResultTrue; }
    Steinberg::Result checkSizeConstraint(Steinberg::ViewRect* rect) override;

    // Asks the host to resize the view; false when it refuses.
    bool RequestSize(MSize size);

protected:
    ~MEditor();

private:
    MAudioPluginVST3Adapter& adapter;
    MHostEditor& editor;
};
