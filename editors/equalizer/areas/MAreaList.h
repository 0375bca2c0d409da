#pragma once

#include "engine/FrequencyAreas.h"
#include "gui/lists/MRecordList.h"

// All areas by their names, in an order that the user changes by dragging.
class MAreaList final : public MRecordList<std::vector<FrequencyArea>> {
public:
    MAreaList(MControl* parent, MString name, const MLive<FrequencyAreas>& areas);

    // A live record of whichever area is selected at the time. Without a selection it has no name and ignores changes.
    MLive<FrequencyArea> GetSelectedArea() { return GetCurrentRecord({ .name = {} }); }
    void AddArea(); // also selects the new area
    void DeleteSelectedArea();
};
