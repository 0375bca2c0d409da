#pragma once

#include "tools/host/plugin/Key.h"
#include "tools/host/screen/Geometry.h"

#include <functional>
#include <optional>

namespace host {

// A plugin's editor, whatever its format. Destroy it before the plugin; its destructor doesn't close it.
class Editor {
public:
    virtual ~Editor() = default;

    virtual Size GetSize() = 0;
    virtual bool Open(void* window) = 0;
    virtual void Close() = 0;
    virtual void Idle() { }

    // Resizes the editor as when the user drags the host's frame. Returns the size that it has taken; nothing where the
    // format can't do this.
    virtual std::optional<Size> Resize(Size) { return std::nullopt; }

    // Offers a key press; returns whether the editor has used it.
    virtual bool TakeKey(Key key) = 0;

    // Called when the editor wants another size; returning false refuses it.
    std::function<bool(Size)> resizeWindow = [](Size) { return false; };
};

} // namespace host
