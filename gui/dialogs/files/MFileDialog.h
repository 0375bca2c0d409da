#pragma once

#include "gui/dialogs/files/MFileSelector.h"
#include "gui/window/MWindow.h"

class MEdit;

// Asks for a file to open, or for one to save to. Under its name it remembers folder, file, type and size.
//
//     if (const auto path = MFileDialog::Choose({ .owner = this, .name = "ImportPresets", .types = { { "Presets", "xml"
//     } } }))
class MFileDialog : public MWindow {
public:
    enum class Purpose { Open, Save }; // saving asks before it overwrites

    struct Setup {
        MControl* owner = nullptr;
        MString name = {};
        MString title = {};
        Purpose purpose = Purpose::Open;
        MFileTypeFilters types = {}; // saving appends the extension of a type that has only one
        MString folder = {}; // the first folder, unless the dialog remembers one
        MString root = {}; // the user can't leave this folder
        MFileSelectorOptions selector = {};
    };

    // Shows the dialog modally. Returns the full path, or nothing when the user cancels.
    static std::optional<MString> Choose(const Setup& setup);

    explicit MFileDialog(const Setup& setup);
    ~MFileDialog() override;

    MFileSelector& GetSelector() const { return *selector; }
    MControl& GetCustomPanel() const { return *custom; } // for further controls, above the buttons

    MString GetSelectedPath() const { return selector->GetCurrentFolder(); }
    MString GetFileName() const;
    MString GetFilePath() const;

    // For calls before the dialog is shown: whether the remembered folder or name replaces the one given here.
    enum class Remembered { Wins, Ignored };
    // Shows an error when there is no such folder.
    void GoToFolder(const MString& path, Remembered remembered = Remembered::Wins);
    void SetFileName(const MString& fileName, Remembered remembered = Remembered::Wins);

    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;

private:
    void AddPathRow(bool visible);
    void AddFilterButton();
    void AddFileNameRow();

    MString GetFileTypeText(int index) const;
    MString GetImpliedExtension() const;
    void ApplyFileType();
    void ShowFileName(const MString& fileName);
    void ConfirmOverwrite();

    void OnPathEntered(const MOnNotifyParams&);
    void OnPathChanged(const MOnNotifyParams& = {});
    void TakeSelectedFileName(const MOnNotifyParams& = {});
    void OnFileActivated(const MOnNotifyParams&);
    void ShowFilterMenu(const MOnClickParams&);
    void OnFilterMenuItem(const MOnNotifyParams&);
    void OnOk(const MOnClickParams& = {});

    const MFileTypeFilters fileTypes;
    int fileTypeIndex = 0;
    MEdit* pathEdit = nullptr;
    MFileSelector* selector = nullptr;
    MEdit* fileNameEdit = nullptr; // only for saving
    MButton* filterButton = nullptr; // only with types
    MControl* custom = nullptr;
    std::unique_ptr<MMenu> filterMenu;
};
