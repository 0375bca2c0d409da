#pragma once

#include "core/events/MOnStringParams.h"
#include "core/text/MCharFilter.h"
#include "gui/text/MContentData.h"
#include "gui/window/MWindow.h"

class MEdit;

// Asks for one text, with a keyboard on the screen. A single line starts selected, and Enter confirms it.
//
//     dialog = std::make_unique<MEditTextDialog>(MEditTextDialog::Setup{ .owner = this, .text = name });
//     dialog->onText.Connect(this, &MEditor::OnName);
//     dialog->ShowModeless(this);
//
// Or `if (dialog.ShowModal(this) == MModalValue::OK) name = dialog.GetText();`
class MEditTextDialog : public MWindow {
public:
    struct Setup {
        MControl* owner = nullptr;
        MString title = {}; // without one it has no caption
        MContentData info = {}; // above the edit
        MString text = {};
        const MCharFilter* filter = &MCharFilter::AllFilter;
        bool withCancel = true;
        bool password = false;
        bool multiLine = false;
    };

    explicit MEditTextDialog(const Setup& setup);

    MEdit& GetEditor() const { return *editor; }
    const MString& GetText() const;

    // Sent when the dialog was shown modeless and ends with OK, before other handlers of onClose run. The handler may
    // destroy the dialog.
    MEvent<MOnStringParams> onText;

private:
    void AddSingleLine(const Setup& setup);
    void AddMultiLine(const Setup& setup);
    MControl* AddInfo(const MContentData& info);
    void OnClosed(const MOnNotifyParams&);

    MEdit* editor = nullptr;
};

// Shows a dialog of several lines, modeless. It stays for as long as the caller keeps it.
[[nodiscard]] std::unique_ptr<MEditTextDialog> AskMultiLineText(
    MEditTextDialog::Setup setup, const MEvent<MOnStringParams>::Handler& onText);
