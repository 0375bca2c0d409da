/*
 * Translates numbered operations into calls on an effect, and the effect's own notifications into
 * numbered requests to its host. Connect installs the object that carries those requests back, and
 * from then on the effect reaches its host through it. Pointers travel as 64-bit integers in both
 * directions. Destroying the effect or forgetting its editor takes a detour when a window message
 * is being handled, because the handler still has to return into those objects.
 */
#include "hosts/effect/Dispatch.h"

#include "core/threads/MLocker.h"
#include "gui/window/MGUITurn.h"
#include "gui/window/MWindows.h"

namespace {

// A host in another library, which is called through numbered requests.
class ForeignHost final : public MPluginHost {
public:
    ForeignHost(void* context, MPluginHostFunction function)
        : context(context)
        , function(function)
    {
    }

    void OnRebuilt() override { Ask(MPluginRequest::Rebuilt, {}); }
    void RefreshParameters() override { Ask(MPluginRequest::RefreshParameters, {}); }
    void OnParameterChanged(int index) override { Ask(MPluginRequest::ParameterChanged, { index }); }
    void DestroyTemporaryAutomationAdapters() override { Ask(MPluginRequest::DestroyTemporaryParameters, {}); }
    void RebuildTemporaryAutomationAdapters() override { Ask(MPluginRequest::RebuildTemporaryParameters, {}); }
    void RefreshAutomationAdapters() override { Ask(MPluginRequest::RefreshTemporaryParameters, {}); }

private:
    // The arguments live only until the call returns, so the host must not keep their address.
    // Without a function the request is dropped, and the host's answer is ignored in any case.
    void Ask(MPluginRequest request, MCallbackHolder4&& arguments)
    {
        if (function)
            function(context, static_cast<std::int64_t>(request), &arguments);
    }

    void* const context;
    const MPluginHostFunction function;
};

// Whether the host may be calling from inside one of the effect's dialogs, whose handler goes on afterwards.
bool IsInsideWindowMessage()
{
    const MGUITurn turn(MGUITurn::Claim::IfOwn);
    // Find comes before Get, so that the question doesn't depend on a window system being there.
    // Without the turn the answer is no.
    return turn && MWindows::Find() != nullptr && MWindows::Get().GetSystem().IsInsideMessage();
}

void Destroy(MAudioEffectPlugin& effect)
{
    {
        // Taking the lock waits for whoever holds it to finish. The inner scope releases it before
        // the effect, which owns the lock, is deleted.
        const MLocker lastBlock(effect.lock);
        effect.host.reset(); // the host is done with it, even if it has to stay a little longer
    }
    if (effect.editor && IsInsideWindowMessage()) {
        effect.editor->ForgetEditorAfterMessage();
        // From here the window system owns the effect, which must not be deleted here as well.
        MWindows::Get().GetSystem().DeleteAfterMessage(std::unique_ptr<MObject>(&effect));
    } else {
        delete &effect;
    }
}

void ChangeParameter(MPlugin& effect, int index)
{
    effect.OnParameterChange(index);
    const std::span<MPluginParameter> parameters = effect.description.parameters;
    // The check guards the index below: with 3 parameters, -1 and 3 both skip the lookup and lead
    // to the general update.
    const bool isKnown = index >= 0 && index < std::ssize(parameters);
    if (!isKnown || parameters[index].updateAfterChange)
        effect.UpdateAfterParameterChange();
}

} // namespace

std::int64_t Dispatch(MAudioEffectPlugin& effect, MPluginOperation operation, const MCallbackHolder4& arguments)
{
    using enum MPluginOperation;
    MEffectEditor* const editor = effect.editor.get();
    switch (operation) {
    // Connecting again replaces the previous host link. The result is the effect's address, as for
    // GetObject.
    case Connect:
        effect.host = std::make_unique<ForeignHost>(arguments[0].As<void*>(), arguments[1].As<MPluginHostFunction>());
        [[fallthrough]];
    case GetObject:
        return reinterpret_cast<std::int64_t>(&effect);
    // The effect may be gone after this call, so nothing below may touch it.
    case Destroy:
        ::Destroy(effect);
        return 0;
    case GetDescription:
        return reinterpret_cast<std::int64_t>(&effect.description);
    case OnHostConnected:
    case Unused13:
    case Unused102:
        return 0;

    case ChangeParameter:
        ::ChangeParameter(effect, arguments[0].AsInt());
        return 0;
    case Save:
        effect.Save(*arguments[0].As<MXMLElement*>());
        return 0;
    case Load:
        effect.Load(*arguments[0].As<MXMLElement*>());
        return 0;
    case Randomize:
        // Doubles come by address, which has to stay valid only during the call.
        effect.Randomize(*arguments[0].As<const double*>());
        return 0;

    case PrepareProcessing:
        effect.Prepare(arguments[0].AsInt(), *arguments[1].As<const double*>());
        return 0;
    case Process:
        // Argument 0 is unused, so the buffers start at 1.
        effect.Process(arguments[1].As<const float* const*>(), arguments[2].As<float* const*>(), arguments[3].AsInt());
        return 0;
    case GetLatency:
        return effect.GetLatency();
    case FeedAnalyzerSilence:
        effect.FeedAnalyzerSilence(arguments[0].AsInt());
        return 0;
    case GetAnalyzerLatency:
        return effect.GetAnalyzerLatency();

    case CreateEditor:
        if (editor)
            editor->CreateEditor(arguments[0].As<void*>());
        return 0;
    case ForgetEditor:
        if (editor && IsInsideWindowMessage())
            editor->ForgetEditorAfterMessage();
        else if (editor)
            editor->ForgetEditor();
        return 0;
    case ProcessUpdate:
        if (editor) {
            editor->Actualise();
            editor->ProcessUpdate();
        }
        return 0;
    case InitProcessingGUI:
        if (editor)
            editor->InitProcessingGUI();
        return 0;
    }
    // Numbers that match no case end up here.
    return -1;
}
