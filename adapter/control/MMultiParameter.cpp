#include "adapter/control/MMultiParameter.h"

#include "core/MException.h"
#include "core/text/MFormat.h"
#include "io/xml/MXMLDocument.h"

using Link = MMultiParameterLink;
using Mode = MMultiParameterMode;
using Setting = MMultiParameter::Setting;
using Written = MSetting::Written;

template <>
const MEnumNames& GetEnumNames<MMultiParameterMode>()
{
    static constexpr const char* items[] = { "Normal", "Switch", "Trigger", "Banks" };
    static constexpr MEnumNames names{ items };
    return names;
}

template <>
const MEnumNames& GetEnumNames<MMultiParameterValueMode>()
{
    static constexpr const char* items[] = { "Percents", "By first parameter" };
    static constexpr MEnumNames names{ items };
    return names;
}

constinit const Setting MMultiParameter::enabledSetting(
    MField<&MMultiParameter::isEnabled>(), { .storedName = "Enabled" });

constinit const Setting MMultiParameter::modeSetting(
    [](const MMultiParameter& record) { return static_cast<double>(record.mode); },
    [](MMultiParameter& record, double value) { record.SetMode(static_cast<Mode>(static_cast<int>(value))); },
    { .storedName = "Mode",
        .label = "Mode",
        .kind = MSetting::Kind::Enumeration,
        .items = &GetEnumNames<Mode>,
        .written = Written::Always,
        .missing = 0,
        .help
        = "<name>Mode</name> controls the behaviour of the multiparameter. <value>Normal</value> mode makes the "
          "multiparameter work like any other slider. <value>Switch</value> mode hides the slider and shows a button "
          "instead. The button has 2 states. When you push it, the value goes from 0% to 100% within the "
          "<reference>Switch time</reference>; when you push it again, the value goes back to 0%. "
          "<value>Trigger</value> mode is similar to switch mode, but the button has only a single state and when you "
          "push it, the value automatically goes from 0% to 100% and then back without any need to push the button "
          "again. <value>Banks</value> mode makes the slider go through whole sets of values, the banks." });

constinit const Setting MMultiParameter::valueModeSetting(MField<&MMultiParameter::valueMode>(),
    { .storedName = "ValueMode",
        .label = "Value mode",
        .written = Written::Always,
        .missing = 0,
        .help = "<name>Value mode</name> controls units displayed on the multiparameter. <value>Percents</value> mode "
                "lets the plugin display percents from 0% to 100%. <value>By first parameter</value> mode uses the "
                "current value of the first parameter controlled by the multiparameter. For example, if you want to "
                "control a plugin gain, but also in addition to the changed gain control other parameters, you may "
                "still want to call the multiparameter \"Gain\", and the units should be decibels as usual, not "
                "percents which do not make much sense for that parameter." });

constinit const Setting MMultiParameter::valueSetting(MField<&MMultiParameter::value>(),
    { .storedName = "Value", .defaultValue = 0.5, .text = &PercentTextCallback, .written = Written::Always });

constinit const Setting MMultiParameter::defaultValueSetting(MField<&MMultiParameter::defaultValue>(),
    { .storedName = "DefaultValue", .defaultValue = 0.5, .text = &PercentTextCallback });

constinit const Setting MMultiParameter::switchTimeSetting(MField<&MMultiParameter::switchTime>(),
    { .storedName = "SwitchTime",
        .label = "Switch time",
        .hostName = "Switch time",
        .range = { 0, 60 },
        .defaultValue = 1,
        .text = &MillisecondsTextCallback,
        .help = "<name>Switch time</name> defines time needed to switch from the minimum value to the maximum one, or "
                "conversely. It is used only in <value>switch</value> and <value>trigger</value> modes." });

constinit const Setting MMultiParameter::bankCountSetting(MField<&MMultiParameter::bankCount>(),
    { .storedName = "BankCount",
        .label = "Number of banks",
        .range = { 2, Link::maximalBanks },
        .defaultValue = 4,
        .help
        = "<name>Number of banks</name> controls the number of settings the multiparameter stores for all parameters. "
          "By changing multiparameter value all associated parameters are then modified according to these settings. "
          "Note that when you change the number of banks, the multiparameter behaves differently, because the "
          "multiparameter's range from 0% to 100% will be distributed between a different number of banks, hence if "
          "you automated the multiparameter value in your host for example, this is usually not desired." });

namespace {

constexpr const Setting* settings[] = { &MMultiParameter::enabledSetting, &MMultiParameter::modeSetting,
    &MMultiParameter::valueModeSetting, &MMultiParameter::valueSetting, &MMultiParameter::defaultValueSetting,
    &MMultiParameter::switchTimeSetting, &MMultiParameter::bankCountSetting };

void StoreUnlessEmpty(const MXMLDocument& document, const MString& name, MString& text)
{
    if (document.IsSaving() && text.IsEmpty())
        document.GetElement().RemoveAttribute(name);
    else
        document.Store(name, text);
}

// The first two neighbouring banks that have the target between them.
std::optional<double> FindInBanks(const Link& link, int bankCount, double target)
{
    // Banks are stored in single precision and the target is a double, so they may differ by rounding.
    constexpr double tolerance = 1e-7;
    for (int bank = 0; bank + 1 < bankCount; ++bank) {
        const double from = link.banks[bank], to = link.banks[bank + 1];
        if (std::min(from, to) - tolerance <= target && target <= std::max(from, to) + tolerance)
            return (bank + MRange{ from, to }.PositionOf(target)) / (bankCount - 1);
    }
    return std::nullopt;
}

// A bisection, for mappings that rise or fall. At a jump of the shape it ends when the interval can't be halved.
std::optional<double> FindInRange(const Link& link, double target)
{
    double low = 0, high = 1;
    double atLow = link.MapThroughRange(low, link);
    while (std::abs(atLow - target) > 1e-10 && high - low > 1e-20) {
        const double middle = (low + high) / 2;
        if (middle == low || middle == high)
            break;
        const double atMiddle = link.MapThroughRange(middle, link);
        if ((target > atLow) != (atMiddle > target)) {
            low = middle;
            atLow = atMiddle;
        } else {
            high = middle;
        }
    }
    return std::abs(atLow - target) < 1e-8 ? std::optional(low) : std::nullopt;
}

} // namespace

MMultiParameter::MMultiParameter()
    : links(1)
{
    ResetSettings(settings, *this);
    links[0].isEnabled = false;
    spareMappings.fill(Link::GetNewMapping());
}

void MMultiParameter::Store(const MXMLDocument& document)
{
    StoreUnlessEmpty(document, "Name", name);
    StoreUnlessEmpty(document, "Group", group);
    StoreUnlessEmpty(document, "Info", info);
    StoreSettings(document, settings, *this);

    if (document.IsSaving()) {
        SaveLinks(document.GetElement());
    } else {
        LoadLinks(document.GetElement());
        isLearning = false;
    }
    StoreSpareMappings(document);
    StoreRamp(document);
}

// Stores a running ramp, so that a button that is saved halfway goes on after loading.
void MMultiParameter::StoreRamp(const MXMLDocument& document)
{
    const MSwitchRamp atRest{ value >= 0.5 ? 1.0 : 0.0 };
    MSwitchRamp stored = document.IsSaving() && IsButton() ? ramp : atRest;
    document.StoreUnlessDefault("RampPosition", stored.position, atRest.position);
    document.StoreUnlessDefault("RampDirection", stored.direction, atRest.direction);
    if (document.IsLoading())
        ramp = { MRange::ClampPosition(stored.position), std::clamp(stored.direction, -1, 1) };
}

void MMultiParameter::SaveLinks(MXMLElement& element)
{
    element.RemoveSubItems("Parameter");
    for (Link& link : links)
        StoreLink(MXMLDocument::Save(element.AddSubItem("Parameter")), link);
}

void MMultiParameter::LoadLinks(MXMLElement& element)
{
    std::vector<Link> loaded;
    for (MXMLElement& child : element) {
        if (!child.GetName().EqualsNoCase("Parameter"))
            continue;
        if (loaded.size() == maximalLinks)
            throw MException("A multiparameter has too many parameters.");
        StoreLink(MXMLDocument::Load(child), loaded.emplace_back());
    }
    // Old documents know one link only, whose settings stand among those of the multiparameter.
    if (loaded.empty())
        StoreLink(MXMLDocument::Load(element), loaded.emplace_back());
    links = std::move(loaded);
}

void MMultiParameter::StoreLink(const MXMLDocument& document, Link& link) const
{
    link.Store(document);
    if (mode == Mode::Banks)
        return link.StoreBankValues(document, bankCount);
    // Other modes keep the banks for when the user returns to them. Older versions ignore them there, so damaged ones
    // must not keep a project from loading.
    try {
        if (document.IsLoading() || link.HasBanks())
            link.StoreBankValues(document, bankCount);
    } catch (const MException&) {
    }
}

void MMultiParameter::StoreSpareMappings(const MXMLDocument& document)
{
    MXMLElement& element = document.GetElement();
    int number = 2;
    for (MValueMapping& mapping : spareMappings) {
        const MString childName = Format("SpareParameter{0}", number++);
        if (document.IsSaving())
            element.RemoveSubItems(childName);
        else
            mapping = Link::GetNewMapping();
        if (document.IsSaving() ? mapping != Link::GetNewMapping() : element.HasSubItem(childName))
            StoreSettings(document.GetSubItem(childName), Link::automated, mapping);
    }
}

bool MMultiParameter::IsWorthStoring() const
{
    const auto isChanged = [this](const Setting* setting) { return setting->Get(*this) != setting->defaultValue; };
    const auto isMoved = [](const MValueMapping& mapping) { return mapping != Link::GetNewMapping(); };
    const Link& first = links[0];
    return links.size() > 1 || first.isEnabled || !first.target.IsNone() || first.usesShape || isMoved(first.mapping)
        || !name.IsEmpty() || !group.IsEmpty() || !info.IsEmpty()
        || std::any_of(std::begin(settings), std::end(settings), isChanged)
        || std::any_of(spareMappings.begin(), spareMappings.end(), isMoved);
}

MValueMapping& MMultiParameter::GetAutomatedMapping(int link)
{
    return link < std::ssize(links) ? links[link].mapping : spareMappings[link - 1];
}

int MMultiParameter::InsertItem(int place, const MParameterTarget& target, double position)
{
    if (links.size() >= maximalLinks)
        throw MException("A multiparameter has too many parameters.");
    if (links.size() == 1 && links[0].target.IsNone()) {
        links[0].SetTarget(target, position);
        return 0;
    }
    place = std::clamp(place, 0, static_cast<int>(links.size()));
    links.emplace(links.begin() + place)->SetTarget(target, position);
    return place;
}

void MMultiParameter::RemoveLink(int link)
{
    if (links.size() > 1) {
        links.erase(links.begin() + link);
        return;
    }
    links[0].isEnabled = false;
    links[0].target = {};
}

double MMultiParameter::ComputeLinkValue(const Link& link, double position) const
{
    return mode == Mode::Banks ? link.MapThroughBanks(position, bankCount) : link.MapThroughRange(position, links[0]);
}

std::optional<double> MMultiParameter::FindValueForTarget(double target) const
{
    return mode == Mode::Banks ? FindInBanks(links[0], bankCount, target) : FindInRange(links[0], target);
}

void MMultiParameter::SetMode(Mode newMode)
{
    if (newMode == mode)
        return;
    const double position = GetPosition();
    mode = newMode;
    ramp = { position, 0 };
    value = mode == Mode::Trigger ? 0 : position; // a trigger with a high value is a pressed one
}

void MMultiParameter::StartSwitch()
{
    ramp.direction = mode == Mode::Trigger || !ramp.IsHeadingOn() ? 1 : -1;
    // A trigger falls back at once, so that the next press can be told from this one.
    value = mode == Mode::Switch && ramp.direction > 0;
}

void MMultiParameter::FollowValue()
{
    const bool isOn = mode == Mode::Switch && ramp.IsHeadingOn();
    if (IsButton() && isOn != (value >= 0.5))
        StartSwitch();
}

void MMultiParameter::AdvanceSwitch(double seconds)
{
    constexpr double beyondTheEnd = 2;
    ramp.Advance(switchTime > 0 ? std::min(seconds / switchTime, beyondTheEnd) : beyondTheEnd, mode == Mode::Trigger);
}
