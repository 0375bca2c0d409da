#include "plugin/MEditorHolder.h"

#include "plugin/MAudioPlugin.h"

MEditorHolder::MEditorHolder(MAudioPlugin& plugin)
    : plugin(plugin)
{
}

MPluginEditor& MEditorHolder::Create()
{
    if (editor == nullptr) {
        std::unique_ptr<MPluginEditor> created = factory();
        updateThread.Begin();
        editor = std::move(created);
    }
    return *editor;
}

void MEditorHolder::Destroy()
{
    isOpen = false;
    updateThread.End();
    editor.reset();
}

bool MEditorHolder::RequestSize(MSize size)
{
    if (plugin.hostAdapter == nullptr || !plugin.hostAdapter->ChangeEditorSize(size))
        return false;
    if (editor != nullptr)
        editor->Resize(size);
    return true;
}

bool MEditorHolder::IsOutOfDate() const
{
    return needsRepaint || needsUpdate || plugin.IsEditorOutOfDate();
}

void MEditorHolder::Update()
{
    plugin.UpdateEditorControls();
    if (needsUpdate.exchange(false))
        onUpdate.Send({});
    const bool hasAllChanged = needsRepaint.exchange(false);
    if (editor == nullptr)
        return;
    editor->Actualise();
    if (hasAllChanged)
        editor->Repaint();
}
