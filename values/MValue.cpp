#include "values/MValue.h"

#include "core/RoundHalfUp.h"
#include "io/xml/MXMLElement.h"

#include <algorithm>

double MValue::PositionOfItem(int item) const
{
    const int last = GetItemCount() - 1;
    return last > 0 ? std::clamp(static_cast<double>(item) / last, 0.0, 1.0) : 0;
}

MString MValue::GetItemText(int item) const
{
    return GetTextAt(PositionOfItem(item));
}

bool MValue::SetItemIndex(int item)
{
    return SetNormalized(PositionOfItem(item));
}

int MValue::GetItemIndex() const
{
    return static_cast<int>(RoundHalfUp(GetNormalized() * std::max(GetItemCount() - 1, 0)));
}

void MValue::LoadDefinition(const MXMLElement& element)
{
    id = element.GetAttribute("id", id);
}
