#pragma once

#include "gui/lists/MListBoxT.h"
#include "gui/window/Rules.h"
#include "values/MLive.h"

// Lists a live vector or array of records: a row for each, with a text and a check box for its field `isEnabled`. The
// rows hold only an index, so a load may replace all records under the open list. With `listOptions.itemMovable`,
// dragging a row reorders the records.
template <typename Records>
class MRecordList : public MListBoxT<MListItem> {
public:
    using Record = typename Records::value_type;
    using GetRecordText = std::function<MString(const Record&)>;

    MRecordList(MControl* parent, MString name, MLive<Records> liveRecords, GetRecordText getRecordText);

    // A live record of whichever row is the current one when it is read or changed, for the controls beside the list.
    // In an empty list it reads as `none` and ignores changes.
    MLive<Record> GetCurrentRecord(Record none = {});
    // Matches the rows to the records. The pass does this by itself; call it to select a record that has only just been
    // added.
    void UpdateItems();

protected:
    const MLive<Records> records;

private:
    class Row;

    static auto* FindRecord(auto& all, int index)
    {
        return index >= 0 && index < std::ssize(all) ? &all[index] : nullptr;
    }
    int GetCurrentIndex() const { return GetCurrentItem() ? static_cast<int>(GetCurrentItem()->tag) : -1; }
    void ApplyOrder();

    const GetRecordText getRecordText;
    std::vector<std::pair<MString, bool>> shown; // text and check of each row, to repaint only when they change
};

// Its tag is the index of its record, which differs from its place only until a drag has been applied.
template <typename Records>
class MRecordList<Records>::Row final : public MListItem {
public:
    Row(const MRecordList& list, int index)
        : list(list)
    {
        tag = index;
    }

    MContentData GetContent(bool) const override { return MContentData::FromItemText(GetText()); }
    MString GetText() const override { return Find(*list.records) ? list.getRecordText(*Find(*list.records)) : ""; }
    MCheckBoxState GetCheckState() const override
    {
        const Record* record = Find(*list.records);
        return record && record->isEnabled ? MCheckBoxState::On : MCheckBoxState::Off;
    }
    void SetCheckState(MCheckBoxState state) override
    {
        list.records.Change([&](Records& edited) {
            if (Record* record = Find(edited))
                record->isEnabled = state != MCheckBoxState::Off;
        });
    }

private:
    const Record* Find(const Records& all) const { return FindRecord(all, static_cast<int>(tag)); }
    Record* Find(Records& all) const { return FindRecord(all, static_cast<int>(tag)); }

    const MRecordList& list;
};

template <typename Records>
MRecordList<Records>::MRecordList(
    MControl* parent, MString name, MLive<Records> liveRecords, GetRecordText getRecordText)
    : MListBoxT(parent, std::move(name))
    , records(std::move(liveRecords))
    , getRecordText(std::move(getRecordText))
{
    listOptions.itemChecks = true;
    FollowChange(
        *this, [this] { return records.GetRevision(); }, [this] { UpdateItems(); });
    On(*this, onItemMove, [this] { ApplyOrder(); });
    // An empty handler is enough: the pass after it updates whatever shows the current record.
    On(*this, onSelectionChange, [] {});
}

template <typename Records>
auto MRecordList<Records>::GetCurrentRecord(Record none) -> MLive<Record>
{
    const auto getIndex
        = [list = MControlRef(this)] { return list ? static_cast<MRecordList*>(list.Get())->GetCurrentIndex() : -1; };
    const MLive<Records> all = records;
    const auto countChanges = [=] { return all.GetRevision() << 32 | static_cast<std::uint32_t>(getIndex()); };
    const auto read = [=](Record& copy) {
        const Record* record = FindRecord(*all, getIndex());
        copy = record ? *record : none;
    };
    const auto change = [=](const std::function<void(Record&)>& edit) {
        all.Change([&, index = getIndex()](Records& edited) {
            if (Record* record = FindRecord(edited, index))
                edit(*record);
        });
    };
    return MLive<Record>({ .changeCount = countChanges, .read = read, .change = change });
}

template <typename Records>
void MRecordList<Records>::UpdateItems()
{
    std::vector<std::pair<MString, bool>> wanted;
    for (const Record& record : *records)
        wanted.emplace_back(getRecordText(record), record.isEnabled);
    if (wanted == shown)
        return;
    // The rows that exist stay, so that a drag goes on.
    while (GetItemCount() > std::ssize(wanted))
        RemoveItem(GetItemCount() - 1);
    while (GetItemCount() < std::ssize(wanted))
        AddItem(std::make_unique<Row>(*this, GetItemCount()));
    Actualise();
    shown = std::move(wanted);
}

template <typename Records>
void MRecordList<Records>::ApplyOrder()
{
    std::vector<std::int64_t> order;
    for (int row = 0; row < GetItemCount(); ++row)
        order.push_back(std::exchange(GetItem(row).tag, row));
    records.Change([&](Records& edited) {
        // A load during the drag may have changed the number of records.
        const auto hasRecord = [&](std::int64_t index) { return index < std::ssize(edited); };
        if (edited.size() != order.size() || !std::ranges::all_of(order, hasRecord))
            return;
        const Records before = edited;
        for (std::size_t row = 0; row < order.size(); ++row)
            edited[row] = before[order[row]];
    });
}
