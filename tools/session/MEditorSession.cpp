/*
 * Plays the part of a host for one plugin: it owns the plugin, answers its requests and gives its
 * editor a window. Play alternates short stretches of sound with the same time on the desktop, so
 * that the editor follows what is heard; Process is the part without the windows. OpenEditor must
 * come before the calls that use the editor or the frame. States pass through XML elements.
 */
#include "tools/session/MEditorSession.h"

#include "core/text/UTF8.h"
#include "editors/plugin/MEditor.h"
#include "gui/window/memory/MMemoryWindow.h"
#include "hosts/CreatePluginObject.h"
#include "io/MMemoryStream.h"
#include "io/xml/MXMLWriter.h"

// The plugin is created first because both references point into it. A plugin or effect of another
// type makes the casts throw std::bad_cast.
MEditorSession::MEditorSession(MMemoryDesktop& desktop)
    : owned(CreatePluginObject())
    , plugin(dynamic_cast<MCorvaneAudioEffectPlugin&>(*owned))
    , effect(dynamic_cast<ValtrixAudioEffectPlugin&>(plugin.GetEffect()))
    , desktop(desktop)
{
    MWindowsUser::InstallServices(desktop.GetWindows());
    plugin.hostAdapter = this;
    plugin.StoreSampleRate(sampleRate);
    plugin.InitProcessing();
}

MEditorSession::~MEditorSession()
{
    RemovePlugin();
}

void MEditorSession::RemovePlugin()
{
    if (owned == nullptr)
        return;
    // This goes through a reference into the owned object, so it has to come before the object is
    // given away. The move leaves the pointer null, and the destructor's second call then returns
    // at once.
    plugin.DetachHost();
    MEditor::Dispose(std::move(owned));
}

MEditorWindow& MEditorSession::OpenEditor(MSize size)
{
    plugin.editor.Create();
    MEditorWindow& editor = GetEditor();
    if (!size.IsEmpty())
        editor.TakeSize(size);
    // The frame outlives CloseEditor. An editor opened again gets the same frame, fitted to its
    // size below.
    if (frame == nullptr)
        frame = &desktop.GetSystem().AddForeignWindow("Host", MRect::At({}, editor.GetSize()));
    ChangeEditorSize(editor.GetSize());
    editor.Open(frame->GetSystemHandle());
    desktop.Settle();
    return editor;
}

void MEditorSession::CloseEditor()
{
    GetEditor().Detach();
}

MEditorWindow& MEditorSession::GetEditor() const
{
    return *MEditor::FindWindowOf(plugin);
}

MSize MEditorSession::GetFrameSize() const
{
    return frame->GetRectangle().Size();
}

// Grants whatever size is asked for and leaves the frame where it is. The frame must exist by
// then.
bool MEditorSession::ChangeEditorSize(MSize size)
{
    frame->SetRectangle(MRect::At(frame->GetRectangle().Position(), size));
    return true;
}

MEditorSession::Sound MEditorSession::Process(int count)
{
    constexpr int blockSize = 480;
    std::vector<float> in(count);
    // Passed by reference, so that the source itself advances and the next call goes on where this
    // one ended. A copy would start the music over each time.
    std::ranges::generate(in, std::ref(input));
    Sound out = { in, in };
    for (int start = 0; start < count; start += blockSize) {
        // Both channels of the two buses read the same samples; the remaining slots stay null.
        const float* inputs[2 * busStride] = {};
        inputs[0] = inputs[1] = inputs[busStride] = inputs[busStride + 1] = &in[start];
        float* const outputs[2 * busStride] = { &out[0][start], &out[1][start] };
        // The last block may be shorter: 1000 samples are processed as 480, 480 and 40.
        plugin.ProcessAudio(inputs, outputs, std::min(blockSize, count - start), true);
    }
    return out;
}

MEditorSession::Sound MEditorSession::Play(int milliseconds)
{
    Sound all;
    for (int left = milliseconds; left > 0; left -= MEditorWindow::updateInterval) {
        const int step = std::min(left, MEditorWindow::updateInterval);
        // At 48000 Hz a millisecond is 48 samples, so a step of 10 ms processes 480.
        const Sound part = Process(static_cast<int>(step * sampleRate / 1000));
        for (const int channel : { 0, 1 })
            all[channel].insert(all[channel].end(), part[channel].begin(), part[channel].end());
        // The analyzer takes in this step's sound before the windows get their time to draw.
        effect.analyzer.CatchUp();
        desktop.Wait(step);
    }
    return all;
}

int MEditorSession::FindParameter(const MString& name) const
{
    for (int index = 0; index < plugin.GetParameterCount(); ++index)
        if (plugin.GetParameterName(index) == name)
            return index;
    throw MException("There is no parameter " + name);
}

MXMLElement MEditorSession::SaveState() const
{
    MXMLElement state("settings");
    // Store works in both directions: the document made by Save has it write the state, the one
    // made by Load in LoadState has it read.
    plugin.Store(MXMLDocument::Save(state));
    return state;
}

MString MEditorSession::GetStateText() const
{
    MMemoryStream text;
    MXMLWriter::Write(SaveState(), text, MXMLWriter::Form::Indented);
    return FromUTF8({ text.GetData().Bytes(), static_cast<std::size_t>(text.GetSize()) });
}

void MEditorSession::LoadState(MXMLElement state)
{
    plugin.Store(MXMLDocument::Load(state));
}
