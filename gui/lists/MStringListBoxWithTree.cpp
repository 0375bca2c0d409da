#include "gui/lists/MStringListBoxWithTree.h"

#include "core/MException.h"
#include "gui/controls/MSplitter.h"
#include "gui/window/Rules.h"

MStringListBoxWithTree::MStringListBoxWithTree(MControl* parent, MString name, MString rootText)
    : MPanel(parent, std::move(name))
    , splitter(Add<MSplitter>("splitter"))
    , tree(splitter.Add<MTreeControl>("tree"))
    , list(splitter.Add<MStringListBox>("list"))
    , singleList(Add<MStringListBox>("listsingle"))
{
    tree.SetCurrentItem(&tree.ResetRoot(std::move(rootText)));
    tree.layout.minimalClientSize = list.layout.minimalClientSize = { 200, 200 };
    singleList.layout.minimalClientSize = { 300, 200 };
    splitter.SetGridSize(2, 1);
    splitter.SetCell(0, 0, &tree);
    splitter.SetCell(1, 0, &list);

    On(*this, tree.onSelectionChange, [this] { Actualise(); });
    for (MStringListBox* each : { &list, &singleList })
        On(*this, each->onDoubleClick, [this] { onActivate.Send({ .sender = this }); });
    Actualise();
}

void MStringListBoxWithTree::AddEntry(const MStringList& path, Key key)
{
    if (path.IsEmpty())
        return;
    MTreeControlItem* group = tree.GetRoot();
    MString groupPath;
    for (int level = 0; level < path.Count() - 1; ++level) {
        groupPath += path[level] + "#";
        const auto known = groups.find(groupPath);
        group = known != groups.end() ? known->second
                                      : groups.emplace(groupPath, &group->AddItem(path[level])).first->second;
    }
    entries.push_back({ group, path.Last(), key });
}

void MStringListBoxWithTree::Actualise()
{
    splitter.SetVisible(!groups.empty());
    singleList.SetVisible(groups.empty());
    SetClientControl(groups.empty() ? static_cast<MControl*>(&singleList) : &splitter);
    tree.Actualise();

    MStringListBox& shown = GetShownList();
    shown.ClearItems();
    for (const Entry& entry : entries)
        if (entry.group == tree.GetCurrentItem())
            shown.AddNewItem(entry.name).tag = entry.key;
    shown.Actualise();
}

void MStringListBoxWithTree::SetStringListSelection(Key key)
{
    const auto entry = std::ranges::find(entries, key, &Entry::key);
    if (entry == entries.end())
        throw MException("Unknown item to set.");
    tree.SetCurrentItem(entry->group);
    Actualise();
    tree.EnsureItemVisible(entry->group);
    const auto row = static_cast<int>(std::ranges::count(entries.begin(), entry, entry->group, &Entry::group));
    GetShownList().SetCurrent(row);
    GetShownList().EnsureVisible(row);
    GetShownList().SetFocus(); // the tree would take Enter for itself
}

std::optional<MStringListBoxWithTree::Key> MStringListBoxWithTree::GetSelection() const
{
    const MStringListBoxItem* item = GetShownList().GetCurrentItem();
    return item != nullptr ? std::optional(item->tag) : std::nullopt;
}
