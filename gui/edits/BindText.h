#pragma once

#include "gui/edits/MEdit.h"
#include "gui/window/Rules.h"
#include "values/MLive.h"

// Lets a text field show a live text, and change it with every key.
//
//     BindText(form.AddRow<MEdit>("Name"), area.Part(&FrequencyArea::name));
inline MEdit& BindText(MEdit& edit, const MLive<MString>& text)
{
    FollowChange(
        edit, [text] { return *text; }, [&edit](const MString& stored) { edit.SetText(stored); });
    On(edit, edit.onNotify, [text, &edit] { text.Set(edit.GetText()); });
    return edit;
}
