#include "editors/plugin/MEditor.h"

#include "core/MGuard.h"
#include "gui/window/MWindows.h"
#include "gui/window/NativeWindows.h"
#include "plugin/MAudioPlugin.h"

namespace {

// Carries a plugin that its host has removed to the GUI thread, where it is destroyed.
class MRemovedPlugin final : public MEventTarget {
public:
    MRemovedPlugin() { onArrival.Connect(this, &MRemovedPlugin::OnArrival); }

    // Hands the plugin to the GUI thread. From here on this object owns itself.
    void Send(MAudioPlugin* removed)
    {
        plugin.reset(removed);
        onArrival.Post({});
    }

private:
    void OnArrival(const MOnNotifyParams&)
    {
        MGuard("MRemovedPlugin::OnArrival", [&] { MEditor::FindWindowOf(*plugin)->Detach(); });
        MWindows::Get().GetSystem().DeleteAfterMessage(std::unique_ptr<MObject>(this));
    }

    std::unique_ptr<MObject> library = NativeWindows::HoldLibrary(); // outlives the plugin
    std::unique_ptr<MAudioPlugin> plugin;
    MEvent<MOnNotifyParams> onArrival;
};

} // namespace

MEditor::MEditor(const std::function<std::unique_ptr<MEditorWindow>()>& createWindow)
    : window(createWindow())
{
    window->PrepareEditorWindow();
}

MEditorWindow* MEditor::FindWindowOf(const MAudioPlugin& plugin)
{
    const auto* editor = MGUITurn::IsGUIThread() ? dynamic_cast<const MEditor*>(plugin.editor.Get()) : nullptr;
    return editor != nullptr ? editor->window.get() : nullptr;
}

void MEditor::DetachSoon(const MAudioPlugin& plugin)
{
    if (const auto* editor = dynamic_cast<const MEditor*>(plugin.editor.Get()))
        editor->window->DetachSoon();
}

void MEditor::Dispose(std::unique_ptr<MAudioPlugin> plugin)
{
    if (plugin->editor.Get() == nullptr)
        return;
    if (const MGUITurn turn(MGUITurn::Claim::IfFree); MEditorWindow* window = turn ? FindWindowOf(*plugin) : nullptr) {
        MGuard("MEditor::Dispose", [&] { window->Detach(); });
        if (!MWindows::Get().GetSystem().IsInsideMessage())
            return plugin.reset(); // during the turn
    }
    // If there is no memory for this, leaking the plugin is the lesser evil.
    MGuard("MEditor::Dispose", [removed = plugin.release()] { (new MRemovedPlugin)->Send(removed); });
}
