/*
 * Stores a tree of controls in nested XML elements and restores it from them. A control writes its
 * own values into the element it is handed, then gives a subelement to each subcontrol that has
 * enableSaveState. Saving and loading derive that subelement's name in the same way, so both need
 * matching names and places. The result of SaveState travels upwards and decides whether a new
 * element is kept.
 */
#include "gui/window/MControl.h"

#include "core/text/MFormat.h"
#include "gui/window/MAccessory.h"
#include "gui/window/MTopLevel.h"
#include "io/xml/MXMLElement.h"

namespace {

// A control without a name is known by its place among its siblings.
MString GetElementName(const MControl& child, std::size_t index)
{
    // The third sibling becomes "_2" if it has no name. Siblings that aren't saved count too, so
    // inserting one shifts the names behind it.
    if (child.GetName().IsEmpty())
        return Format(u"_{0}", static_cast<int>(index));
    // Any of these characters in an element's name would make the whole file unreadable.
    MString name = child.GetName();
    // Different names can become equal: "a b" and "a/b" both end as "a_b" and then share one
    // element.
    for (const char16_t character : std::u16string_view(u" \t\r\n<>/=&'\"?!"))
        name.ReplaceChar(character, "_");
    return name;
}

// Whether a control's own SaveState and LoadState are called. Otherwise only MControl's part of its state is stored.
bool KeepsOwnState(const MControl& control)
{
    return control.GetTopLevel().options.saveValues || control.options.stateIsView;
}

} // namespace

bool MControl::SaveState(MXMLElement& element) const
{
    bool written = options.collapsable;
    if (options.collapsable)
        element.SetInt64Attribute("collapsed", collapsed);
    if (topLevel.options.saveValues)
        for (const MAccessory* accessory : GetOwnedObjects<MAccessory>())
            written |= accessory->SaveState(element);
    if (IsWindow())
        written |= topLevel.SavePlacement(element);
    if (!options.saveSubcontrolState)
        return written;

    for (std::size_t i = 0; i < subcontrols.size(); ++i) {
        const MControl& child = *subcontrols[i];
        if (!child.options.enableSaveState)
            continue;
        const MString childName = GetElementName(child, i);
        // Has to be asked before GetOrAddSubItem, which would make the answer always true. An
        // element that was there already may hold a sibling's state, so it stays even when this
        // child writes nothing.
        const bool sharesElement = element.FindSubItem(childName) != nullptr;
        MXMLElement& own = element.GetOrAddSubItem(childName);
        // The qualified call bypasses an override, but still walks on into the child's
        // subcontrols, which are judged by their own options.
        if (KeepsOwnState(child) ? child.SaveState(own) : child.MControl::SaveState(own))
            written = true;
        else if (!sharesElement)
            own.Remove();
    }
    return written;
}

void MControl::LoadState(const MXMLElement& element)
{
    if (options.collapsable)
        SetCollapsed(element.GetAttribute("collapsed").ToInteger() != 0);
    if (options.saveSubcontrolState && topLevel.options.saveValues)
        for (MAccessory* accessory : GetOwnedObjects<MAccessory>())
            accessory->LoadState(element);
    if (IsWindow())
        topLevel.LoadPlacement(element);
    if (!options.saveSubcontrolState)
        return;

    for (std::size_t i = 0; i < subcontrols.size(); ++i) {
        MControl& child = *subcontrols[i];
        const MXMLElement* own = element.FindSubItem(GetElementName(child, i));
        if (own == nullptr || !child.options.enableSaveState)
            continue;
        if (KeepsOwnState(child))
            child.LoadState(*own);
        else
            child.MControl::LoadState(*own);
    }
}
