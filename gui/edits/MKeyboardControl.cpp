#include "gui/edits/MKeyboardControl.h"

#include "core/text/Characters.h"
#include "core/text/Translate.h"
#include "gui/controls/MButton.h"
#include "gui/controls/MCheckBox.h"
#include "gui/edits/KeySymbols.h"
#include "gui/edits/MEdit.h"
#include "gui/window/layouts/MLayoutClient.h"
#include "gui/window/layouts/MLayoutOccupyBorder.h"

namespace {

constexpr MSize minimalKeySize = { 20, 22 }; // inside its frame

bool StartsSentence(const MString& text, int position)
{
    while (position-- > 0) {
        const char16_t character = text[position];
        if (character == u'.' || character == u'!' || character == u'?')
            return true;
        if (MCharFilter::AlphaStrictFilter.Accept(character))
            return false;
    }
    return true;
}

} // namespace

MKeyboardControl::MKeyboardControl(MControl* parent, MEdit& edit)
    : MPanel(parent, "Keyboard")
    , target(&edit)
    , panels(AddLayout<MLayoutHorizontal>())
{
    options.enableSaveState = false;
    SetHelpText(Translate("<name>Keyboard</name> lets you type with the mouse or a pen, for hosts that keep the real "
                          "keys to themselves. <control>Auto Caps</control> begins each sentence with a capital."));
    const int classes = edit.GetEditOptions().filter->GetKeyClasses();
    const bool hasLetters = (classes & (MCharFilter::Letters | MCharFilter::HexaLetters)) != 0;
    if (hasLetters) {
        AddCapitalsPanel();
        AddLetters();
        AddGap();
    }
    if ((classes & MCharFilter::Digits) != 0) {
        AddNumbers(!hasLetters);
        AddGap();
    }
    AddEditingKeys(edit.GetEditOptions().multiLine);
    if ((classes & MCharFilter::Digits) && (classes & MCharFilter::Punctuation) && (classes & MCharFilter::Special)) {
        AddGap();
        AddSpecialCharacters();
    }
}

void MKeyboardControl::AddCapitalsPanel()
{
    MLayout& panel = AddPanel("SpecKeys1", 0);
    panel.Add<MPanel>("Filler");
    const std::vector<MCheckBox*> boxes = {
        &panel.Add<MCheckBox>("AutoCapsLock", MContentData::FromItemText(Translate(" Auto Caps ")), &autoCaps),
        &panel.Add<MCheckBox>("CapsLock", MContentData::FromItemText(Translate(" Caps Lock ")), &capsLock),
        &panel.Add<MCheckBox>("NoCapsLock", MContentData::FromItemText(Translate(" Disabled "))),
    };
    MCheckBox::MakeGroup(boxes);
    for (MCheckBox* box : boxes)
        box->options.tabStop = false;
}

void MKeyboardControl::AddLetters()
{
    MLayout& panel = AddPanel("Letters", 10);
    AddKeyRow(panel, "QWERTYUIOP");
    AddKeyRow(panel, "ASDFGHJKL", { 10, 10 });
    AddKeyRow(panel, "ZXCVBNM", { 20, 30 });
    MButton& spaceBar = AddKey(AddRow(panel, "SpacebarContainer", { 30, 40 }), "Spacebar", {});
    spaceBar.tag = u' ';
    spaceBar.onClick.Connect(this, &MKeyboardControl::OnCharacterKey);
}

void MKeyboardControl::AddNumbers(bool alone)
{
    MLayout& panel = AddPanel("Numbers", 3);
    if (alone)
        panel.GetOwner().layout.minimalClientSize.width = 150;
    for (const char* row : { "789", "456", "123", ".0-" })
        AddKeyRow(panel, row);
}

void MKeyboardControl::AddEditingKeys(bool multiLine)
{
    MLayout& panel = AddPanel("SpecKeys2", 0);
    const auto add = [&](const char* name, MContentData content, MKey key) {
        MButton& button = AddKey(panel, name, std::move(content));
        button.tag = static_cast<int>(key);
        button.onClick.Connect(this, &MKeyboardControl::OnSpecialKey);
    };
    add("BackSpace", GetKeySymbolContent(MKeySymbol::Backspace, GetStyle(), Translate("Backspace")), MKey::Backspace);
    add("Delete", MContentData::FromItemText(Translate("Delete")), MKey::Delete);
    if (!multiLine)
        return;
    add("Tab", MContentData::FromItemText(Translate("Tab")), MKey::Tab);
    add("Enter", GetKeySymbolContent(MKeySymbol::Enter, GetStyle(), Translate("Enter")), MKey::Enter);
}

void MKeyboardControl::AddSpecialCharacters()
{
    MLayout& panel = AddPanel("SpecChar", 0);
    for (const char* row : { "+-/*=", ".,!?:", "`@#$%", "<>()~" })
        AddKeyRow(panel, row);
}

MLayout& MKeyboardControl::AddPanel(const char* name, int ratio)
{
    MPanel& panel = panels.Add<MPanel>(name);
    panel.layout.ratio.x = ratio;
    return panel.AddLayout<MLayoutVertical>();
}

// Adds a gap after the last panel.
void MKeyboardControl::AddGap()
{
    panels.GetControls().back()->layout.space = ScaleX(8);
}

MLayout& MKeyboardControl::AddRow(MLayout& panel, const char* name, Indents indents)
{
    MPanel& row = panel.Add<MPanel>(name);
    row.AddLayout<MLayoutOccupyBorder>(
        MLayoutOccupyBorder::Margins{ .left = ScaleX(indents.left), .right = ScaleX(indents.right) });
    return row.AddLayout<MLayoutHorizontal>();
}

void MKeyboardControl::AddKeyRow(MLayout& panel, const char* characters, Indents indents)
{
    MLayout& row = AddRow(panel, characters, indents);
    for (const char character : std::string_view(characters)) {
        const MString text(Widen(character));
        MButton& key = AddKey(row, text, MContentData::FromItemText(text));
        key.SetFont(MStdFont::Large1);
        key.SetEnabled(GetTarget()->GetEditOptions().filter->Accept(text[0]));
        key.tag = text[0];
        key.onClick.Connect(this, &MKeyboardControl::OnCharacterKey);
    }
}

MButton& MKeyboardControl::AddKey(MLayout& row, MString name, MContentData content)
{
    MButton& key = row.Add<MButton>(std::move(name), std::move(content));
    key.options.tabStop = false;
    key.layout.minimalClientSize = minimalKeySize;
    return key;
}

MEdit* MKeyboardControl::GetTarget() const
{
    return static_cast<MEdit*>(target.Get());
}

bool MKeyboardControl::WantsCapital(const MEdit& edit) const
{
    return autoCaps ? StartsSentence(edit.GetText(), edit.GetSelection().start) : capsLock;
}

void MKeyboardControl::OnCharacterKey(const MOnClickParams& click)
{
    MEdit* edit = GetTarget();
    if (edit == nullptr)
        return;
    const auto capital = static_cast<char16_t>(click.sender->tag);
    edit->ProcessSystemEvent({ .type = MSystemEvent::Character,
        .position = click.position,
        .character = WantsCapital(*edit) ? capital : ToLowerASCII(capital) });
}

void MKeyboardControl::OnSpecialKey(const MOnClickParams& click)
{
    const auto key = static_cast<MKey>(click.sender->tag);
    const MControlRef edit = target;
    for (const MSystemEvent::Type type : { MSystemEvent::KeyDown, MSystemEvent::KeyUp })
        if (edit) // Tab alone would move the focus
            edit->ProcessSystemEvent(
                { .type = type, .position = click.position, .input = { .control = key == MKey::Tab }, .key = key });
}
