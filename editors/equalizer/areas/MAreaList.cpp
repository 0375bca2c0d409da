#include "editors/equalizer/areas/MAreaList.h"

#include "core/text/Translate.h"

MAreaList::MAreaList(MControl* parent, MString name, const MLive<FrequencyAreas>& areas)
    : MRecordList(parent, std::move(name), areas.Part(&FrequencyAreas::items), &FrequencyArea::name)
{
    SetCaption(Translate("Areas"));
    layout.minimalClientSize.width = 200;
    listOptions.itemMovable = true;
}

void MAreaList::AddArea()
{
    records.Change([](std::vector<FrequencyArea>& edited) { edited.emplace_back(); });
    UpdateItems();
    SetCurrent(GetItemCount() - 1);
    EnsureVisible(GetCurrent());
    MLiveRound::NoteChange();
}

void MAreaList::DeleteSelectedArea()
{
    records.Change([index = GetCurrent()](std::vector<FrequencyArea>& edited) {
        if (index >= 0 && index < std::ssize(edited))
            edited.erase(edited.begin() + index);
    });
}
