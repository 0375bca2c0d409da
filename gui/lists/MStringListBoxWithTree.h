#pragma once

#include "core/text/MNameMap.h"
#include "core/text/MStringList.h"
#include "gui/controls/MPanel.h"
#include "gui/lists/MStringListBox.h"
#include "gui/lists/MTreeControl.h"

class MSplitter;

// One entry out of many that are sorted into groups: the groups as a tree, and beside it the entries of the current
// one. Without any group it is a plain list.
class MStringListBoxWithTree : public MPanel {
public:
    using Key = std::int64_t;

    MStringListBoxWithTree(MControl* parent, MString name, MString rootText);

    // `path` holds the entry's groups from the top down, compared without case, and then its name. Call Actualise to
    // show it.
    void AddEntry(const MStringList& path, Key key);
    void Actualise() override;

    // Selects the entry with this key; raises when there is none.
    void SetStringListSelection(Key key);
    std::optional<Key> GetSelection() const; // nothing in a group without entries

    MEvent<MOnNotifyParams> onActivate; // sent for a double click on an entry

private:
    struct Entry {
        MTreeControlItem* group;
        MString name;
        Key key;
    };

    MStringListBox& GetShownList() const { return groups.empty() ? singleList : list; }

    MSplitter& splitter;
    MTreeControl& tree;
    MStringListBox& list;
    MStringListBox& singleList;
    std::vector<Entry> entries;
    MNameMap<MTreeControlItem*> groups; // by their paths
};
