#pragma once

#include "gui/window/MGUITurn.h"
#include "gui/window/MWindow.h"

#include <optional>

class MAudioEffectPluginToAudioPluginAdapter;

// The root of a plugin's editor: the window that goes into one of the host's. It keeps the sizes of the two together.
// A subclass fills it in its constructor.
class MEditorWindow : public MWindow {
public:
    static constexpr int updateInterval = 50; // milliseconds

    explicit MEditorWindow(MAudioEffectPluginToAudioPluginAdapter& plugin);

    // Lays it out for the first time, in the size that the user has kept or else the smallest.
    void PrepareEditorWindow();
    void StoreCurrentSizeAsDefault();

    void Open(void* hostWindow);
    // Dialogs that wait for an answer are cancelled. Everything stays as it is for the next Open.
    void Detach();
    // From any thread. An Open that comes in between takes it back.
    void DetachSoon() { onDetachRequest.Post({}); }
    // The size that the host has given its window, as far as the controls allow it.
    void TakeSize(MSize wanted);

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }

    // Parameters have other values. A subclass lets the controls show them that no automation adapter looks after.
    void Actualise() override { }
    // While it is open, and whenever the host has time: displays follow the sound.
    virtual void ProcessUpdate();

protected:
    void OnTimer() override { ProcessUpdate(); }
    void OnResize(MSize before, MSize after) override;
    void UpdateClientRectangle() override;

    MAudioEffectPluginToAudioPluginAdapter& plugin;

private:
    void OnDetachRequest(const MOnNotifyParams&) { Detach(); }

    MEvent<MOnNotifyParams> onDetachRequest;
    std::optional<MGUITurn> whileOpen;
    bool hostKnowsSize = false; // of the change that is going on
};
