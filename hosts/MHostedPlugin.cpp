#include "hosts/MHostedPlugin.h"

#include "core/MException.h"
#include "core/MGuard.h"
#include "editors/plugin/MEditor.h"
#include "hosts/CreatePluginObject.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

static std::unique_ptr<MAudioPlugin> Create()
{
    std::unique_ptr<MAudioPlugin> plugin = CreatePluginObject();
    if (plugin == nullptr)
        throw MException("The plugin can't be created.");
    return plugin;
}

MHostedPlugin::MHostedPlugin(MString formatName)
    : plugin(Create())
    , parameters(*plugin)
    , midi(*plugin)
    , transport(plugin->midiState)
    , editor(*plugin)
{
    plugin->formatName = std::move(formatName);
}

MHostedPlugin::~MHostedPlugin()
{
    MGuard("MHostedPlugin::~MHostedPlugin", [&] { edits.EndAll(); });
    // Detach first: the host must not hear from a plugin that is being destroyed.
    plugin->DetachHost();
    MEditor::Dispose(std::move(plugin));
}

void MHostedPlugin::SetUp(const std::function<void()>& change)
{
    struct Running {
        std::atomic<int>& count;
        explicit Running(std::atomic<int>& count)
            : count(count)
        {
            ++count;
        }
        ~Running() { --count; }
    } const running(setUps);
    change();
}

void MHostedPlugin::SendEdit(int index, double value, const MHostEdits::Calls& calls)
{
    const MEditorWindow* window = MEditor::FindWindowOf(*plugin);
    const bool isInGesture = window != nullptr && window->GetTopLevel().IsMouseHeld();
    parameters.Announce(index, value, [&] { edits.Send(index, calls, isInGesture); });
}

void MHostedPlugin::Deliver()
{
    parameters.Deliver();
    midi.Deliver();
}

void MHostedPlugin::ProcessAudio(const float* const* inputs, float* const* outputs, int count, bool replacing)
{
    plugin->ProcessAudio(inputs, outputs, count, replacing);
    // The block may have asked for another preset.
    if (plugin->isOffline)
        plugin->FinishRequests();
}

MData MHostedPlugin::SaveState()
{
    parameters.DeliverAll();
    MXMLElement document("settings");
    plugin->Store(MXMLDocument::Save(document));
    // The sound goes on while the document is written and compressed.
    MMemoryStream stream;
    MXMLWriter::SaveZLib(document, stream);
    return stream.GetData();
}

void MHostedPlugin::LoadState(const MData& bytes)
{
    MMemoryStream stream(bytes);
    MXMLElement document;
    if (!MXMLParser::ParseZLibOrPlain(document, stream))
        throw MException("The state is empty.", MException::InvalidData);
    // Values that the host sent before don't belong on top of the new settings.
    parameters.DeliverAll();
    midi.Outdate();
    const auto load = [&] { plugin->Store(MXMLDocument::Load(document)); };
    // Projects are loaded before processing is switched on, often on a thread that must not call the host.
    if (isOn)
        load();
    else
        SetUp(load);
    parameters.NoteAllKnown();
}
