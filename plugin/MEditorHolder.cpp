#include "plugin/MEditorHolder.h"

#include "plugin/MAudioPlugin.h"

MEditorHolder::MEditorHolder(MAudioPlugin& plugin)
    : plugin(plugin)
{
}

MPluginEditor& MEditorHolder::Create()
{
    if (editor == nullptr)
        editor = factory();
    return *editor;
}

void MEditorHolder::Destroy()
{
    isOpen = false;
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

void MEditorHolder::Update()
{
    if (needsUpdate.exchange(false))
        onUpdate.Send({});
    if (editor != nullptr)
        editor->Actualise();
}
