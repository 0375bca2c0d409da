/*
 * Writes the record before notifying the effect, so its callbacks can read the new position.
 */
#include "values/parameters/ParameterBase.h"

void ParameterBase::StoreValue(int /*index*/, double value, bool silent)
{
    record.SetPosition(value);
    if (silent)
        return;
    effect.OnParameterChange(recordIndex);
    if (record.updateAfterChange)
        effect.NeedUpdate();
}
