#pragma once

#include "tools/host/vst2/Vst2Plugin.h"

#include <stdexcept>

namespace host {

class Vst2Editor : public Editor {
public:
    explicit Vst2Editor(Vst2Plugin& owner)
        : plugin(owner)
    {
        plugin.editor = this;
    }
    ~Vst2Editor() override { plugin.editor = nullptr; }

    Size GetSize() override
    {
        const vst2::Rectangle* area = nullptr;
        plugin.Call(vst2::Ask::getEditorRectangle, 0, 0, &area);
        if (!area)
            throw std::runtime_error("The VST 2 plugin gives no rectangle for its editor.");
        return { area->right - area->left, area->bottom - area->top };
    }
    bool Open(void* window) override { return plugin.Call(vst2::Ask::openEditor, 0, 0, window) != 0; }
    void Close() override { plugin.Call(vst2::Ask::closeEditor); }
    void Idle() override { plugin.Call(vst2::Ask::idleEditor); }
    bool TakeKey(Key key) override { return plugin.Call(vst2::Ask::pressKey, key.character, key.number) != 0; }

private:
    Vst2Plugin& plugin;
};

} // namespace host
