#pragma once

#include "tools/host/plugin/Editor.h"
#include "tools/host/vst3/HostObject.h"
#include "tools/host/vst3/Reference.h"

namespace host {

// A view, and the frame that the host gives it.
class Vst3Editor : public vst3::HostObject<Vst3Editor, vst3::FrameTable>, public Editor {
public:
    explicit Vst3Editor(vst3::Reference<vst3::ViewTable> view);

    Size GetSize() override;
    bool Open(void* window) override;
    void Close() override;
    std::optional<Size> Resize(Size wanted) override;
    bool TakeKey(Key key) override;

private:
    static const vst3::FrameTable functions;

    vst3::Reference<vst3::ViewTable> view;
};

} // namespace host
