#include "gui/values/MValueColumnMenu.h"

#include "gui/controls/MButton.h"
#include "gui/window/MWindows.h"
#include "gui/window/layouts/MLayoutSide.h"
#include "values/MValue.h"

namespace {

constexpr int minimalItems = 20;
constexpr int minimalFamily = 5;
constexpr int firstItemResult = 100; // above every MModalValue that has a name

// An item's family: the first word of its text, if that begins with a letter.
MString GetFamily(const MString& text)
{
    const char16_t first = text.IsEmpty() ? u' ' : text[0];
    if (!(first >= u'A' && first <= u'Z') && !(first >= u'a' && first <= u'z'))
        return {};
    const int blank = text.Find(u' ');
    return blank < 0 ? text : text.Mid(0, blank);
}

bool ContinuesFamily(const MValue& value, int item)
{
    if (item < 1 || item >= value.GetItemCount())
        return false;
    const MString family = GetFamily(value.GetItemText(item));
    return !family.IsEmpty() && family.EqualsNoCase(GetFamily(value.GetItemText(item - 1)));
}

} // namespace

bool MValueColumnMenu::Suits(const MValue& value)
{
    if (value.GetItemCount() < minimalItems)
        return false;
    int members = 0;
    for (int item = 0; item < value.GetItemCount() && members < minimalFamily; ++item)
        members = ContinuesFamily(value, item) ? members + 1 : 1;
    return members == minimalFamily;
}

MValueColumnMenu::MValueColumnMenu(MString name, const MValue& value)
    : MWindowMenu(std::move(name))
{
    MLayout* column = nullptr;
    for (int item = 0; item < value.GetItemCount(); ++item) {
        // The first item gets a column of its own, as a family does.
        const bool followsFamily = item <= 1 || ContinuesFamily(value, item - 1);
        if (!ContinuesFamily(value, item) && (followsFamily || ContinuesFamily(value, item + 1)))
            column = &AddLayout<MLayoutLeft>();
        MButton& button = column->Add<MButton>(MString::FromInt64(item), value.GetItemText(item));
        button.layout.ratio.y = 0;
        button.modalValue = static_cast<MModalValue>(firstItemResult + item);
        if (item == value.GetItemIndex()) {
            button.SetSwitchedVariable(true);
            button.SetFocus();
        }
    }
}

int MValueColumnMenu::Ask(MControl& owner)
{
    GetTopLevel().InheritStyle(&owner);
    ApplyStyleDefaultSizeTree();
    ComputeLayoutMinimalSize();
    GetTopLevel().SetPositionInsideWorkArea(MWindows::Get().GetCursorScreenPosition());
    return std::max(static_cast<int>(ShowModal(&owner)) - firstItemResult, -1);
}
