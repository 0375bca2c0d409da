#pragma once

#include "editors/presets/MPresetPreview.h"
#include "editors/presets/MPresetSource.h"
#include "gui/controls/MCaptionButton.h"
#include "gui/window/MWindowSlot.h"

class MPresetCommands;

struct MPresetBarOptions {
    MPresetPreview preview = {};
    bool hasRandom = false; // adds a button "Random" before the bar
    bool hasMenu = false; // "Presets" shows the menu, not the window
    bool isFull = true; // otherwise one button with the icon alone
};

// The user interface for the presets of one object: the bar in a caption, the menu and the window. Most editors need
// only AddPresetBar, below. One that has no bar keeps an MPresetUI as a member, or gives it to a control:
//
//     if (presets.ShowPresetMenu(editHelp, closeHelp))
//         OpenAreaSettings();
class MPresetUI : public MEventTarget {
public:
    // Windows, menus and messages open over the owner, and the bar goes into its caption.
    MPresetUI(MControl& owner, MPresetSource source, MPresetPreview preview = {});

    MPresetManager& GetManager() const { return source.GetManager(); }

    void CreateRandomButton();
    void CreatePresetBar(bool isFull, bool hasMenu);
    MCaptionButton* GetPresetButton() const { return presetButton; } // null without a bar

    // Opens the preset window, modeless, replacing one that is already open.
    void OpenPresetWindow();
    // Shows a menu with the presets of the root folder, "Add", "Edit" and "Close". The texts are translated. Returns
    // true when the caller is to open its editor: for "Edit", and without a menu while there is no library file.
    bool ShowPresetMenu(const MString& editHelp, const MString& closeHelp);
    void GenerateRandomSettingsSmart();

private:
    using Click = MOnItemParams<MCaptionButton*>;

    // Runs a command; false when this object was destroyed meanwhile.
    bool Run(const std::function<void(MPresetCommands&)>& command);
    MCaptionButton& AddButton(
        const char* name, MContentData content, const char* help, void (MPresetUI::*handler)(const Click&));
    void OnPresetsButton(const Click&);
    void OnPresetMenuButton(const Click&);
    void OnPreviousPreset(const Click&);
    void OnNextPreset(const Click&);
    void OnRandom(const Click&) { GenerateRandomSettingsSmart(); }

    MControl& owner;
    const MPresetSource source;
    const MPresetPreview preview;
    MCaptionButton* presetButton = nullptr;
    MWindowSlot window;
    const std::shared_ptr<bool> life = std::make_shared<bool>(); // watched by commands that wait for the user
};

// Puts "Presets", previous and next into the caption of a window or panel, which owns them and the result.
//
//     AddPresetBar(*this, plugin.presets);
//     AddPresetBar(*this, { MPresetKind::Analyzer(), settings, &MAnalyzerSettings::Store });
//     AddPresetBar(panel, { MPresetKind::Color(), color, StoreColor },
//         { .preview = { .size = { 40, 20 }, .paint = PaintSwatch }, .hasRandom = true });
MPresetUI& AddPresetBar(MControl& owner, MPresetSource source, const MPresetBarOptions& options = {});
