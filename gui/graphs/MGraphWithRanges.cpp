/*
 * Gives the graph's ranges to its host, which returns the matching transform.
 */
#include "gui/graphs/MGraphWithRanges.h"

#include "gui/graphs/MGraphEditor.h"

MGraphTransform MGraphWithRanges::GetTransform() const
{
    const MGraphEditor* editor = GetHost();
    return editor != nullptr ? editor->GetTransform(GetRanges()) : MGraphTransform{ GetRanges(), {} };
}
