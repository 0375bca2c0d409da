#include "adapter/control/MControlSettings.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"
#include "io/xml/MXMLDocument.h"
#include "plugin/MAudioPluginAutomation.h"
#include "plugin/MParameterLookup.h"

namespace {

// Documents leave out controllers that are at their defaults. Older ones, without the mark "Complete", left out every
// controller that was off; loading them switches it off and keeps its other settings.
template <typename Controller, std::size_t count>
void StoreControllers(const MXMLDocument& document, const MString& name, std::array<Controller, count>& controllers)
{
    bool isComplete = true;
    document.Store("Complete", isComplete, false);

    MXMLElement& element = document.GetElement();
    const Controller asNew;
    int number = 0;
    for (Controller& controller : controllers) {
        const MString childName = name + MString::FromInt64(number++);
        if (document.IsSaving())
            element.RemoveSubItems(childName);
        if (document.IsSaving() ? controller != asNew : element.HasSubItem(childName))
            controller.Store(document.GetSubItem(childName));
        else if (isComplete)
            controller = asNew;
        else
            controller.isEnabled = false;
    }
}

void StoreMultiParameters(const MXMLDocument& document, std::span<MMultiParameter> multiParameters)
{
    MXMLElement& element = document.GetElement();
    int number = 0;
    for (MMultiParameter& multiParameter : multiParameters) {
        const MString childName = Format("MultiParameter{0}", number++);
        if (document.IsSaving())
            element.RemoveSubItems(childName);
        if (document.IsSaving() ? multiParameter.IsWorthStoring() : element.HasSubItem(childName))
            multiParameter.Store(document.GetSubItem(childName));
        else if (document.IsLoading())
            multiParameter = {};
    }
}

} // namespace

void MControlSettings::Store(const MXMLDocument& document, const MAudioPluginAutomation& plugin, Scope scope)
{
    StoreControllers(document.GetSubItem("Controllers"), "Controller", controllers);
    StoreControllers(document.GetSubItem("NoteControllers"), "NoteController", noteControllers);
    if (scope == Scope::All)
        StoreMultiParameters(document.GetSubItem("MultiParameters"), multiParameters);
    if (document.IsLoading())
        FindTargets(plugin);
}

void MControlSettings::StoreMultiParameter(
    const MXMLDocument& document, MMultiParameter& multiParameter, const MAudioPluginAutomation& plugin)
{
    multiParameter.Store(document);
    if (document.IsSaving())
        return;
    MControlSettings alone;
    std::swap(alone.multiParameters[0], multiParameter);
    alone.FindTargets(plugin);
    std::swap(alone.multiParameters[0], multiParameter);
}

void MControlSettings::FindTargets(const MAudioPluginAutomation& plugin)
{
    // Building the lookup takes longer than loading everything else, and most documents name no target.
    std::optional<MParameterLookup> lookup;
    const auto find = [&](MParameterTarget& target) {
        if (!target.id.IsEmpty()) {
            if (!lookup)
                lookup.emplace(plugin);
            target.index = lookup->FindParameterByName(target.id);
        }
        target.id = plugin.GetParameterID(target.index);
    };
    for (MController& controller : controllers)
        find(controller.target);
    for (MNoteController& controller : noteControllers)
        find(controller.target);
    for (MMultiParameter& multiParameter : multiParameters)
        for (MMultiParameterLink& link : multiParameter.links)
            find(link.target);
}

void MControlSettings::ResolveLinks(const MAudioPluginAutomation& plugin)
{
    const MParameterLookup lookup(plugin);
    for (MMultiParameter& multiParameter : multiParameters)
        for (int link = static_cast<int>(multiParameter.links.size()); link-- > 0;)
            if (lookup.FindParameterByID(multiParameter.links[link].target.id) < 0)
                multiParameter.RemoveLink(link);
    FindTargets(plugin);
}

void MControlSettings::SetDefaultMultiParameterControllers(const MAudioPluginAutomation& plugin)
{
    const auto assign = [](MController& controller, int multiParameter, int source) {
        if (controller.isEnabled)
            return;
        controller.target.id = Format("MultiParameter {0}", multiParameter + 1);
        controller.mapping.value = 0;
        controller.mapping.maxValue = 1;
        controller.mapping.mode = MRangeMode::Interval;
        controller.source = source;
    };
    assign(controllers[0], 0, controllers[0].source);
    int next = 1;
    for (int index = 0; index < multiParameterCount; ++index)
        if (!multiParameters[index].name.IsEmpty()) {
            assign(controllers[next], index, 20 + next);
            ++next;
        }
    FindTargets(plugin);
}

int MControlSettings::AttachController(const MParameterTarget& target)
{
    const auto hasTarget = [&](const MController& controller) { return controller.target.id.EqualsNoCase(target.id); };
    const auto movesTarget
        = [&](const MController& controller) { return controller.isEnabled && hasTarget(controller); };
    // A controller that has a target and is only switched off still holds what the user has set up.
    const auto isFree
        = [](const MController& controller) { return !controller.isEnabled && controller.target.IsNone(); };

    auto found = std::ranges::find_if(controllers, movesTarget);
    if (found == controllers.end())
        found = std::ranges::find_if(controllers, hasTarget);
    if (found == controllers.end()) {
        found = std::ranges::find_if(controllers, isFree);
        if (found == controllers.end())
            throw MException(Translate("Sorry, all controllers are already in use."));
        *found = {};
        found->target = target;
    }
    found->isEnabled = true;
    return static_cast<int>(found - controllers.begin());
}
