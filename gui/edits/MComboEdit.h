#pragma once

#include "gui/edits/MEdit.h"

class MStringList;

// An edit with a menu of texts to choose from, which its button, Up and Down open. Any other text may be typed.
class MComboEdit : public MEdit {
public:
    explicit MComboEdit(
        MControl* parent, MString name = {}, MString text = {}, MEditOptions editOptions = { .keyboardButton = true });
    ~MComboEdit() override;

    void SetItems(const MStringList& texts); // plain texts, not markup
    void ShowMenu();

    void LoadFromXml(const MXMLElement& element) override;
    void WriteHelp(MXMLElement& help) const override;

protected:
    bool OnEvent(const MSystemEvent& event) override;

private:
    void OnMenuButton(const MOnClickParams&) { ShowMenu(); }
    void OnDropDownClosed(const MOnNotifyParams&);

    const std::unique_ptr<MMenu> dropDown;
};
