#pragma once

#include "gui/lists/MListBoxT.h"
#include "gui/window/Rules.h"
#include "plugin/MAudioPluginAutomation.h"
#include "values/MLive.h"

// The links of a multiparameter, or the MIDI or note controllers: a row for each live record, with the name of its
// target and a check box that enables it. The rows hold only their index.
template <typename Records>
class MTargetList final : public MListBoxT<MListItem> {
public:
    using Record = typename Records::value_type;

    MTargetList(MControl* parent, MString name, const MAudioPluginAutomation& plugin, MLive<Records> records)
        : MListBoxT(parent, std::move(name))
        , plugin(plugin)
        , records(std::move(records))
    {
        listOptions.itemChecks = true;
        FollowChange(
            *this, [this] { return DescribeRows(); }, [this] { RebuildRows(); });
        // An empty handler is enough: the pass after it updates whatever shows the current record.
        On(*this, onSelectionChange, [] {});
    }

    // A live record of whichever row is the current one when it is read or changed.
    MLive<Record> GetCurrentRecord() const
    {
        const auto getRow = [list = MControlRef(this)] {
            return list ? static_cast<const MTargetList*>(list.Get())->GetCurrent() : -1;
        };
        const auto isIn = [](const Records& all, int row) { return row >= 0 && row < std::ssize(all); };
        return MLive<Record>({ .changeCount
            = [=, all = records] { return all.GetRevision() << 32 | static_cast<std::uint32_t>(getRow()); },
            .read =
                [=, all = records](Record& copy) {
                    if (isIn(*all, getRow()))
                        copy = (*all)[getRow()];
                },
            .change =
                [=, all = records](const std::function<void(Record&)>& edit) {
                    all.Change([&, row = getRow()](Records& edited) {
                        if (isIn(edited, row))
                            edit(edited[row]);
                    });
                } });
    }

    // Matches the rows to the records. The pass does this by itself; call it to select a record that has only just been
    // added.
    void RebuildRows()
    {
        while (GetItemCount() > std::ssize(*records))
            RemoveItem(GetItemCount() - 1);
        while (GetItemCount() < std::ssize(*records))
            AddItem(std::make_unique<Row>(*this, GetItemCount()));
        Actualise();
    }

private:
    class Row final : public MListItem {
    public:
        Row(const MTargetList& list, int index)
            : list(list)
            , index(index)
        {
        }

        MContentData GetContent(bool) const override
        {
            return MContentData::FromItemText(Find() ? list.plugin.GetParameterID(Find()->target.index) : MString());
        }
        MCheckBoxState GetCheckState() const override
        {
            return Find() && Find()->isEnabled ? MCheckBoxState::On : MCheckBoxState::Off;
        }
        void SetCheckState(MCheckBoxState state) override
        {
            list.records.Change([&](Records& edited) {
                if (index < std::ssize(edited))
                    edited[index].isEnabled = state != MCheckBoxState::Off;
            });
        }

    private:
        const Record* Find() const { return index < std::ssize(*list.records) ? &(*list.records)[index] : nullptr; }

        const MTargetList& list;
        const int index;
    };

    std::vector<std::pair<int, bool>> DescribeRows() const
    {
        std::vector<std::pair<int, bool>> described;
        for (const Record& record : *records)
            described.emplace_back(record.target.index, record.isEnabled);
        return described;
    }

    const MAudioPluginAutomation& plugin;
    const MLive<Records> records;
};
