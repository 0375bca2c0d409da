/*
 * Puts a plugin's view into a window of the host and passes sizes and keys between them. The
 * editor is also the view's frame, so resizing goes both ways: the host calls Resize, and the
 * plugin calls the frame's function. Open connects the frame before attaching, and Close
 * disconnects it before removing.
 */
#include "tools/host/vst3/Vst3Editor.h"

#include <stdexcept>

namespace host {

using namespace vst3;

static Size SizeOf(const ViewRectangle& area)
{
    return { area.right - area.left, area.bottom - area.top };
}

const FrameTable Vst3Editor::functions{
    unknown,
    [](void* self, void* view, ViewRectangle* wanted) {
        Vst3Editor& editor = Self(self);
        // The window changes first, and the view is told its new size only if that worked.
        // Requests for another view are refused.
        if (view != editor.view.Address() || !editor.resizeWindow(SizeOf(*wanted)))
            return resultFalse;
        return editor.view.Call(&ViewTable::onSize, wanted);
    },
};

Vst3Editor::Vst3Editor(Reference<ViewTable> made)
    : HostObject(functions)
    , view(std::move(made))
{
    if (view.Call(&ViewTable::isPlatformTypeSupported, "HWND") != resultOk)
        throw std::runtime_error("The VST 3 plugin's editor doesn't go into a window of Windows.");
}

Size Vst3Editor::GetSize()
{
    ViewRectangle area{};
    if (view.Call(&ViewTable::getSize, &area) != resultOk)
        throw std::runtime_error("The VST 3 plugin gives no size for its editor.");
    return SizeOf(area);
}

bool Vst3Editor::Open(void* window)
{
    // The frame comes first because a view may ask for another size while it is being attached.
    view.Call(&ViewTable::setFrame, Address());
    return view.Call(&ViewTable::attached, window, "HWND") == resultOk;
}

void Vst3Editor::Close()
{
    // Without a frame, the view can't ask for a resize while it is being taken down.
    view.Call(&ViewTable::setFrame, nullptr);
    if (view.Call(&ViewTable::removed) != resultOk)
        throw std::runtime_error("The VST 3 plugin's editor refuses to be removed, which ends some hosts.");
}

std::optional<Size> Vst3Editor::Resize(Size wanted)
{
    if (view.Call(&ViewTable::canResize) != resultOk)
        return std::nullopt;
    ViewRectangle area{ 0, 0, wanted.width, wanted.height };
    // The plugin may correct the rectangle in place, so the size returned can differ from the one
    // wanted, and the caller has to fit the window to it.
    view.Call(&ViewTable::checkSizeConstraint, &area);
    view.Call(&ViewTable::onSize, &area);
    return SizeOf(area);
}

bool Vst3Editor::TakeKey(Key key)
{
    constexpr std::int16_t noModifiers = 0;
    // Only resultOk means that the plugin used the key; any other result leaves it to the host.
    return view.Call(&ViewTable::onKeyDown, key.character, key.number, noModifiers) == resultOk;
}

} // namespace host
