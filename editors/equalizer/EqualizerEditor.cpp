#include "editors/equalizer/EqualizerEditor.h"

#include "editors/equalizer/EqualizerContent.h"
#include "gui/window/MTopLevel.h"
#include "gui/window/MWindows.h"

EqualizerEditor::EqualizerEditor(ValtrixAudioEffectPlugin& effect)
    : effect(effect)
{
}

EqualizerEditor::~EqualizerEditor()
{
    ForgetEditor();
}

void EqualizerEditor::CreateEditor(void* parent)
{
    auto* const container = static_cast<MControl*>(parent);
    const MWindows* const windows = MWindows::Find();
    if (container == nullptr || windows == nullptr
        || !std::ranges::count(windows->GetWindows(), &container->GetWindow()))
        throw MException("The editor needs a control of its own window system.");
    ForgetEditor();
    content = &container->AddClient<EqualizerContent>(effect);
}

// Deletes the controls at once, so that none outlives an effect that is destroyed next.
void EqualizerEditor::ForgetEditor()
{
    delete content.Get();
}

void EqualizerEditor::ForgetEditorAfterMessage()
{
    // The parent may delete the control first.
    struct Deleter final : MObject {
        ~Deleter() override { delete control.Get(); }
        MControlRef control;
    };
    if (!content)
        return;
    auto deleter = std::make_unique<Deleter>();
    const MControlRef forgotten = deleter->control = std::exchange(content, {});
    MWindows::Get().GetSystem().DeleteAfterMessage(std::move(deleter));
    forgotten->SetVisible(false);
    if (forgotten)
        forgotten->GetTopLevel().CloseOwnedWindows();
}

void EqualizerEditor::Actualise()
{
    if (content)
        content->GetTopLevel().ActualiseWindowTree();
}

void EqualizerEditor::ProcessUpdate()
{
    if (content)
        static_cast<EqualizerContent&>(*content.Get()).ProcessUpdate();
}
