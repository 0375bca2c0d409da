#include "hosts/vst3/MAudioPluginVST3Editor.h"

using namespace Steinberg;

static MSize GetSize(const ViewRect& area)
{
    // Compute in 64 bits and clamp, so that later sums can't overflow 32 bits.
    const auto extent
        = [](std::int64_t from, std::int64_t to) { return int(std::clamp<std::int64_t>(to - from, 0, 1 << 20)); };
    return { extent(area.left, area.right), extent(area.top, area.bottom) };
}

MAudioPluginVST3Adapter::MEditor::MEditor(MAudioPluginVST3Adapter& adapter)
    : PlugView(adapter)
    , adapter(adapter)
    , editor(adapter.plugin.editor)
{
}

MAudioPluginVST3Adapter::MEditor::~MEditor()
{
    removed(); // some hosts forget it
}

Result MAudioPluginVST3Adapter::MEditor::attached(void* parent, const char*)
{
    if (!editor.Open(parent))
        return kResultFalse;
    adapter.shownView = this;
    return kResultOk;
}

Result MAudioPluginVST3Adapter::MEditor::removed()
{
    if (adapter.shownView == this) {
        adapter.shownView = nullptr;
        editor.Close();
    }
    return kResultOk; // at least one host exits on any other answer
}

Result MAudioPluginVST3Adapter::MEditor::onKeyDown(char16_t key, std::int16_t keyCode, std::int16_t)
{
    return editor.ProcessKey(MHostEditor::KeyMove::Down, key, keyCode) ? kResultTrue : kResultFalse;
}

Result MAudioPluginVST3Adapter::MEditor::onKeyUp(char16_t key, std::int16_t keyCode, std::int16_t)
{
    return editor.ProcessKey(MHostEditor::KeyMove::Up, key, keyCode) ? kResultTrue : kResultFalse;
}

Result MAudioPluginVST3Adapter::MEditor::getSize(ViewRect* size)
{
    if (size == nullptr)
        return kInvalidArgument;
    const bool exists = editor.Create();
    const auto [width, height] = editor.GetSize();
    *size = { 0, 0, width, height };
    return exists ? kResultOk : kResultFalse;
}

Result MAudioPluginVST3Adapter::MEditor::onSize(ViewRect* newSize)
{
    if (newSize == nullptr)
        return kInvalidArgument;
    if (!editor.Create())
        return kResultFalse;
    editor.SetSize(GetSize(*newSize));
    return kResultOk;
}

Result MAudioPluginVST3Adapter::MEditor::checkSizeConstraint(ViewRect* rect)
{
    if (rect == nullptr)
        return kInvalidArgument;
    if (!editor.Create())
        return kResultFalse;
    const auto [width, height] = editor.LimitSize(GetSize(*rect));
    rect->right = rect->left + width;
    rect->bottom = rect->top + height;
    return kResultOk;
}

bool MAudioPluginVST3Adapter::MEditor::RequestSize(MSize size)
{
    // The host answers with onSize, which asks for nothing in turn.
    ViewRect wanted = { 0, 0, size.width, size.height };
    const Reference kept = frame; // the host may take it back meanwhile
    return kept && kept->resizeView(this, &wanted) == kResultOk;
}
