#pragma once

#include "gui/window/MGUITurn.h"
#include "gui/window/MWindow.h"

#include <optional>

class MAudioEffectPluginToAudioPluginAdapter;

// The root of a plugin's editor: the window that goes into one of the host's. It keeps the sizes of the two together.
// A subclass fills it in its constructor, and again in CreateEditorContents.
class MEditorWindow : public MWindow {
public:
    static constexpr int updateInterval = 50; // milliseconds

    explicit MEditorWindow(MAudioEffectPluginToAudioPluginAdapter& plugin);

    // Lays it out for the first time, in the size that the user has kept or else the smallest.
    void PrepareEditorWindow();
    void StoreCurrentSizeAsDefault();
    // Builds all that is in it anew, in the editor mode and the size that the user prefers now. That happens when the
    // present message is over, so one of its own controls may ask for it. It stays in the host's window.
    void RecreateEditor() { onRecreateRequest.Post({}); }

    void Open(void* hostWindow);
    // The windows that it owns are closed, as cancelled. Its own controls stay as they are for the next Open.
    void Detach();
    // From any thread. An Open that comes in between takes it back.
    void DetachSoon() { onDetachRequest.Post({}); }
    // The size that the host has given its window, as far as the controls allow it.
    void TakeSize(MSize wanted);

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // The one pass over all its windows. It runs on the timer, and when parameters have other values.
    void Actualise() override { GetTopLevel().ActualiseWindowTree(); }
    // While it is open, and whenever the host has time: displays follow the sound.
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
    void OnDetachRequest(const MOnNotifyParams&) { Detach(); }
    void OnRecreateRequest(const MOnNotifyParams&);

    MEvent<MOnNotifyParams> onDetachRequest, onRecreateRequest;
    std::optional<MGUITurn> whileOpen;
    bool wasOnScreen = false;
    bool hostKnowsSize = false; // of the change that is going on
};
