#pragma once

#include "gui/controls/MPanel.h"

class MButton;
class MContentData;
class MWindows;

// Lies over the caption bar of a window or panel and holds its buttons: the standard ones, as far as the control's
// options allow them, and its own (MCaptionButton). Controls get one by themselves, once Install has been called.
class MCaptionPanel : public MPanel {
public:
    // The help button's commands for the product's authors, with Ctrl, Alt and Shift held: a click opens the generator
    // of the documentation, a right click saves a picture of the window.
    struct AuthorTools {
        std::function<void(MControl&)> showDocumentationGenerator = {};
        MString screenshotFolder = "C:/";
        MString productName = {};
    };

    static void Install(MWindows& windows);
    static void Install(MWindows& windows, AuthorTools tools);
    static MButton& CreateButton(MControl& panel, MString name, MContentData content);

    MCaptionPanel(MControl* owner, AuthorTools tools);

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    using Handler = void (MCaptionPanel::*)(const MOnClickParams&);

    MControl& GetOwner() const { return *GetParent(); }
    bool CanMaximize() const;
    void Update();
    void UpdateStandardButtons();
    MButton* UpdateButton(const char* name, bool shown, MStdIcon icon, Handler onButtonClick);
    void Append(MButton& button);

    void OnClose(const MOnClickParams&);
    void OnMaximize(const MOnClickParams&);
    void OnMinimize(const MOnClickParams&);
    void OnCollapse(const MOnClickParams&);
    void OnHelp(const MOnClickParams&);
    void OnHelpRightClick(const MOnClickParams&);

    AuthorTools tools;
};
