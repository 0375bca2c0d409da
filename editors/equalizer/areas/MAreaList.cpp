#include "editors/equalizer/areas/MAreaList.h"

#include "core/text/Translate.h"
#include "gui/window/Rules.h"

// The area at an index; null when a load has removed it.
static auto* FindArea(auto& areas, int index)
{
    return index >= 0 && index < std::ssize(areas.items) ? &areas.items[index] : nullptr;
}

MAreaListItem::MAreaListItem(MLive<FrequencyAreas> areas, int index)
    : index(index)
    , areas(std::move(areas))
{
}

MString MAreaListItem::GetText() const
{
    const FrequencyArea* area = FindArea(*areas, index);
    return area != nullptr ? area->name : MString();
}

MCheckBoxState MAreaListItem::GetCheckState() const
{
    const FrequencyArea* area = FindArea(*areas, index);
    return area != nullptr && area->isEnabled ? MCheckBoxState::On : MCheckBoxState::Off;
}

void MAreaListItem::SetCheckState(MCheckBoxState state)
{
    areas.Change([&](FrequencyAreas& edited) {
        if (FrequencyArea* area = FindArea(edited, index))
            area->isEnabled = state != MCheckBoxState::Off;
    });
}

MAreaList::MAreaList(MControl* parent, MString name, MLive<FrequencyAreas> liveAreas)
    : MListBoxT(parent, std::move(name))
    , areas(std::move(liveAreas))
{
    SetCaption(Translate("Areas"));
    layout.minimalClientSize.width = 200;
    listOptions.itemChecks = listOptions.itemMovable = true;
    FollowChange(
        *this, [this]() -> const auto& { return areas->items; }, [this] { UpdateItems(); });
    On(*this, onItemMove, [this] { ApplyOrder(); });
    On(*this, onSelectionChange, [] {}); // for the pass that follows, in which the properties show the other area
}

// The rows stay as long as their number does, so that a drag goes on.
void MAreaList::UpdateItems()
{
    if (const int count = static_cast<int>(areas->items.size()); count != GetItemCount()) {
        const int selected = GetCurrent();
        ClearItems();
        for (int index = 0; index < count; ++index)
            AddNewItem(areas, index);
        SetCurrent(std::min(selected, count - 1));
    }
    Actualise();
}

void MAreaList::ApplyOrder()
{
    std::vector<int> order;
    for (int row = 0; row < GetItemCount(); ++row)
        order.push_back(std::exchange(GetItem(row).index, row));
    areas.Change([&](FrequencyAreas& edited) {
        if (edited.items.size() != order.size())
            return;
        const std::vector<FrequencyArea> before = edited.items;
        for (std::size_t row = 0; row < order.size(); ++row)
            edited.items[row] = before[order[row]];
    });
}

int MAreaList::GetSelectedIndex() const
{
    return GetCurrentItem() != nullptr ? GetCurrentItem()->index : -1;
}

MLive<FrequencyArea> MAreaList::GetSelectedArea() const
{
    const auto getIndex = [list = MControlRef(const_cast<MAreaList*>(this))] {
        return list ? static_cast<const MAreaList&>(*list.Get()).GetSelectedIndex() : -1;
    };
    return MLive<FrequencyArea>({
        .read =
            [areas = areas, getIndex](FrequencyArea& copy) {
                const FrequencyArea* area = FindArea(*areas, getIndex());
                copy = area != nullptr ? *area : FrequencyArea{ .name = {} };
            },
        .change =
            [areas = areas, getIndex](const MLive<FrequencyArea>::Edit& edit) {
                areas.Change([&, index = getIndex()](FrequencyAreas& edited) {
                    if (FrequencyArea* area = FindArea(edited, index))
                        edit(*area);
                });
            },
    });
}

void MAreaList::AddArea()
{
    areas.Change([](FrequencyAreas& edited) { edited.items.emplace_back(); });
    UpdateItems();
    SetCurrent(GetItemCount() - 1);
    EnsureVisible(GetCurrent());
    MLiveRound::NoteChange();
}

void MAreaList::DeleteSelectedArea()
{
    areas.Change([index = GetSelectedIndex()](FrequencyAreas& edited) {
        if (FindArea(edited, index) != nullptr)
            edited.items.erase(edited.items.begin() + index);
    });
}
