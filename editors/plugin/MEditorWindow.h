#pragma once

#include "gui/window/MGUITurn.h"
#include "gui/window/MWindow.h"
#include "io/xml/MXMLElement.h"

#include <atomic>
#include <optional>

class MAudioEffectPluginToAudioPluginAdapter;

// The root of a plugin's editor: the window that goes into one of the host's. It keeps the sizes of the two together.
// A subclass fills it in its constructor, and again in CreateEditorContents.
class MEditorWindow : public MWindow {
public:
    static constexpr int updateInterval = 50; // milliseconds

    explicit MEditorWindow(MAudioEffectPluginToAudioPluginAdapter& plugin);

    // Lays the window out for the first time, in the user's default size or else the minimal one.
    void PrepareEditorWindow();
    void StoreCurrentSizeAsDefault();
    // The size that the next editor will have, for any thread. Empty before the first editor.
    static MSize GetInitialSize() { return initialSize; }
    // Rebuilds the window's contents in the editor mode and size that the user now prefers. That happens after the
    // current message, so one of its own controls may ask for it. The window stays embedded.
    void RecreateEditor() { onRecreateRequest.Post({}); }

    void Open(void* hostWindow);
    // Takes the editor out of the host's window, and closes the windows that it owns as cancelled. Its own controls
    // stay for the next Open.
    void Detach();
    // Posts a Detach, from any thread. An Open that comes before its delivery cancels it.
    void DetachSoon() { onDetachRequest.Post({}); }
    // Adopts a size that the host knows, as far as the controls allow.
    void TakeSize(MSize wanted);
    // Adopts the size that the host has given its window. If that has only come with the opening, nobody has chosen it,
    // and the next opening begins with the size from before.
    void FollowHost(MSize wanted);

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // Runs the pass over the editor and its windows.
    void Actualise() override { GetTopLevel().ActualiseWindowTree(); }
    // Updates the displays that follow the sound. It is called while the editor is open, also whenever the host idles.
    virtual void ProcessUpdate();

protected:
    virtual void CreateEditorContents() { }

    void OnTimer() override;
    void OnResize(MSize before, MSize after) override;
    void UpdateClientRectangle() override;

    MAudioEffectPluginToAudioPluginAdapter& plugin;

private:
    void AddOwnRules();
    void EndGesture();
    MXMLElement ReadSettings() const;
    void ReportSettings();
    void OnDetachRequest(const MOnNotifyParams&) { Detach(); }
    void OnRecreateRequest(const MOnNotifyParams&);
    void OnLoad(const MOnNotifyParams&);

    static inline std::atomic<MSize> initialSize;

    MEvent<MOnNotifyParams> onDetachRequest, onRecreateRequest;
    std::optional<MGUITurn> whileOpen;
    int ticksOfOpening = 0; // of the timer, until the opening is over
    bool awaitsHostsSize = false; // since the opening, the host has given it no other size
    MXMLElement knownSettings; // those that the host has heard of
    std::uint64_t knownChangeCount = 0; // of MLiveRound, when they were read
    std::optional<MSize> chosenSize; // where the window has another one for as long as it is open
    bool wasOnScreen = false;
    bool hostKnowsSize = false; // the current resize needn't be reported to the host
    bool isRecreationDue = false; // a RecreateEditor is waiting for all modal loops to end
    bool hasLostContents = false; // rebuilding the contents has failed, and is tried again at the next opening
};
