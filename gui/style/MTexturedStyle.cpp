/*
 * Keeps the resources behind the look and turns them into the base definition and the control
 * images that painting uses. Settings travel as attributes in the index of the resource table:
 * loading settings or resources changes only that table, and LoadDefinition then reads it and
 * swaps in the result. The table to be read next and the one last read successfully are held
 * apart, so that a failure can return to the latter. Smaller styles are complete styles of the
 * same class, made from a copy of the shown table and read again after each successful
 * LoadDefinition.
 */
#include "gui/style/MTexturedStyle.h"

#include "core/MGuard.h"
#include "core/text/Translate.h"
#include "gui/style/images/MControlImages.h"

namespace {

constexpr int mainColorCount = std::tuple_size_v<MMainColors>;
constexpr const char* labelledColors = "LabelledColors";

// A definition that is read into a copy, so that a damaged one changes nothing.
struct WholeDefinition {
    explicit WholeDefinition(const MResourceTable& resources)
    {
        const MStyleSource source(resources);
        base->Read(source);
        images.Read(source);
        // Comes last because it changes the sizes in the base by what the images need, so both
        // must have been read.
        images.ExtendControlSizes(*base);
    }

    std::unique_ptr<MBaseDefinition> base = std::make_unique<MBaseDefinition>(); // too large for a host's stack
    MControlImages images;
};

// Formats a resize factor with twelve decimals.
MString FormatFactor(double factor)
{
    // Thirteen digits with leading zeros leave exactly one before the point, so the factor must be
    // at least 0 and below 10: 0.75 becomes 0750000000000 and then 0.750000000000.
    const MString digits = MString::FromInt64(std::llround(factor * 1e12), 10, 13, '0');
    return digits.Mid(0, 1) + "." + digits.Mid(1);
}

void CopyColorsAndSize(const MXMLElement& settings, MXMLElement& root)
{
    // A colour that the settings lack keeps its value in the root, whereas both resize factors
    // below are always written, within the limits of MStyleScale.
    for (int i = 0; i < mainColorCount; ++i) {
        const MString name = MStyleSource::GetTintColorName(i);
        if (const MString* color = settings.FindAttribute(name))
            root.SetAttribute(name, *color);
    }
    for (const char* name : { "ResizeX", "ResizeY" })
        root.SetAttribute(name, FormatFactor(MStyleScale::Limit(ReadNumber(settings, name, 1))));
}

} // namespace

MTexturedStyle::MTexturedStyle()
    : images(std::make_unique<MControlImages>())
{
}

MTexturedStyle::~MTexturedStyle() = default;

MXMLElement MTexturedStyle::GetDefaultSettings()
{
    const MResourceTable builtIn = MStyleFiles::LoadBuiltIn();
    MXMLElement settings("StyleConfiguration");
    settings.SetAttribute("Style", MStyleFiles::builtInName);
    for (int i = 0; i < mainColorCount; ++i) {
        const MString name = MStyleSource::GetTintColorName(i);
        settings.SetAttribute(name, builtIn.GetIndex().GetAttribute(name));
    }
    settings.SetInt64Attribute(labelledColors, 1);
    return settings;
}

void MTexturedStyle::UpdateMainColors(MXMLElement& stored, const MString& name)
{
    const auto has
        = [&](const char* number, const char* color) { return stored.GetAttribute(name + number).EqualsNoCase(color); };
    const bool hasOldFirst = has("0", "F9A002B6"), hasOldThird = has("2", "E7DE81DC");
    // With both old defaults the mark is wrong: an installed style was in use, which keeps older colours as they are.
    if (stored.HasAttribute(labelledColors) && !(hasOldFirst && hasOldThird))
        return;
    stored.SetInt64Attribute(labelledColors, 1);
    const MXMLElement builtIn = GetDefaultSettings();
    const auto reset = [&](const char* number) {
        stored.SetAttribute(name + number, builtIn.GetAttribute(MString("maincolor") + number));
    };
    // The second colour has to move to the fourth before it is reset below. It is copied first
    // because the pointer leads into the element that is being changed.
    if (const MString* selectors = stored.FindAttribute(name + "1"))
        stored.SetAttribute(name + "3", MString(*selectors));
    reset("1");
    // The first and third colours are reset only where they hold the old default, so that a colour
    // of the user's own stays.
    if (hasOldFirst)
        reset("0");
    if (hasOldThird)
        reset("2");
}

void MTexturedStyle::LoadSettings(const MXMLElement& stored)
{
    MXMLElement settings = stored;
    // The result is false for a name without a file, as with the built-in style, and for a file
    // that can't be read; both lead to the built-in resources below.
    const bool loaded = MGuard("MTexturedStyle::LoadSettings", false, [&] {
        const MString name = files.ChooseName(settings.GetAttribute("Style"));
        std::optional<MResourceTable> file = files.LoadFile(name);
        if (!file)
            return false;
        CopyColorsAndSize(settings, file->GetIndex()); // the size decides which pictures are read
        // Read only to find out whether it raises; the result is dropped, and LoadDefinition reads
        // the table again. The members are set after this, so a damaged file leaves them alone.
        const WholeDefinition trial(*file);
        resources = std::make_shared<MResourceTable>(std::move(*file));
        styleName = name;
        return true;
    });
    if (!loaded) {
        resources = std::make_shared<MResourceTable>(MStyleFiles::LoadBuiltIn());
        styleName = MStyleFiles::builtInName;
        // Works on the local copy, so the caller's stored settings keep their old form.
        UpdateMainColors(settings, "maincolor");
        LoadColorsAndSize(settings);
    }
}

void MTexturedStyle::LoadColorsAndSize(const MXMLElement& settings)
{
    CopyColorsAndSize(settings, GetResources().GetIndex());
}

void MTexturedStyle::SaveSettings(MXMLElement& settings) const
{
    for (int i = 0; i < mainColorCount; ++i) {
        const MString name = MStyleSource::GetTintColorName(i);
        settings.SetAttribute(name, GetResources().GetIndex().GetRequiredAttribute(name));
    }
    // The factors are those of the look in use, while the colours above come from the index of the
    // loaded resources.
    settings.SetAttribute("ResizeX", FormatFactor(base.scale.x));
    settings.SetAttribute("ResizeY", FormatFactor(base.scale.y));
    settings.SetAttribute("Style", styleName);
    settings.SetInt64Attribute(labelledColors, 1);
}

void MTexturedStyle::LoadResources(MStream& stream)
{
    resources = std::make_shared<MResourceTable>(MStyleFiles::LoadFromStream(stream));
}

MResourceTable& MTexturedStyle::GetResources() const
{
    if (!resources)
        throw MException(Translate("Style resources have not been loaded."));
    return *resources;
}

void MTexturedStyle::LoadDefinition()
{
    if (!resources) {
        resources = std::make_shared<MResourceTable>(MStyleFiles::LoadBuiltIn());
        styleName = MStyleFiles::builtInName;
    }
    // The new resources count only once they have been read.
    const std::shared_ptr<MResourceTable> wanted = std::exchange(resources, shownResources);
    // When this raises, `resources` already points to the shown table again, and base, images and
    // smaller styles are untouched.
    WholeDefinition definition(*wanted);
    base = std::move(*definition.base);
    *images = std::move(definition.images);
    resources = shownResources = wanted;
    // The smaller styles are reloaded in place, so pointers from GetSmaller stay valid. This must
    // follow the new base and shownResources, from which LoadSmaller takes its scale and table.
    for (const auto& [percent, style] : smaller)
        style->LoadSmaller(*this, percent);
}

MStyle* MTexturedStyle::GetSmaller(double factor)
{
    constexpr int step = 5; // so that there are few
    const double least = MStyleScale::Limit(0) / std::max(base.scale.x, base.scale.y); // then neither gets smaller
    // Rounds down to a multiple of the step, so that the style is no larger than asked for: 0.87
    // gives 17.4 steps, cut to 17, and so 85 percent. A factor of 1 or more gives at least 100 and
    // hence no smaller style.
    const int percent = static_cast<int>(std::max(factor, least) * 100 / step) * step;
    if (percent >= 100)
        return nullptr;
    if (const auto known = smaller.find(percent); known != smaller.end())
        return known->second.get();
    auto made = std::make_unique<MTexturedStyle>();
    // Loaded before it enters the map, so a failure leaves no unfinished style behind.
    made->LoadSmaller(*this, percent);
    return smaller.emplace(percent, std::move(made)).first->second.get();
}

void MTexturedStyle::LoadSmaller(const MTexturedStyle& whole, int percent)
{
    // A copy of the table itself, because its index gets other factors while the whole style keeps
    // its own. The whole style must have had a successful LoadDefinition, or there is nothing to
    // copy.
    resources = std::make_shared<MResourceTable>(*whole.shownResources);
    // Relative to the scale of the whole style: 1.5 at 80 percent becomes 1.2.
    resources->GetIndex().SetAttribute("ResizeX", FormatFactor(whole.base.scale.x * percent / 100));
    resources->GetIndex().SetAttribute("ResizeY", FormatFactor(whole.base.scale.y * percent / 100));
    LoadDefinition();
}
