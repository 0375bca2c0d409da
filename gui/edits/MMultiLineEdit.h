#pragma once

#include "gui/edits/MEdit.h"

// An edit of several lines, which takes its share of the free height.
class MMultiLineEdit : public MEdit {
public:
    explicit MMultiLineEdit(
        MControl* parent, MString name = {}, MString text = {}, MEditOptions editOptions = { .keyboardButton = true })
        : MEdit(parent, std::move(name), std::move(text), editOptions)
    {
        editOptions.multiLine = true;
        SetEditOptions(std::move(editOptions));
        layout.ratio.y = 100;
    }
};
