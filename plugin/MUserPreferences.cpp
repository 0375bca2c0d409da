/*
 * Keeps each preference as an attribute or a child of the root in one of two configurations, the
 * plugin's or the global one. Getters load the configuration on each call, and setters pass a
 * function that edits the root to ChangePluginConfiguration or ChangeGlobalConfiguration. A getter
 * and its setter therefore have to agree on both the configuration and the name of the entry.
 */
#include "plugin/MUserPreferences.h"

#include "core/text/MFormat.h"
#include "plugin/Configuration.h"

namespace {

// Stores 1 or 0, which the getters read back with ToInteger.
void SetPluginSwitch(const MString& name, bool on)
{
    ChangePluginConfiguration([&](MXMLElement& root) { root.SetInt64Attribute(name, on); });
}

// Turns damaged data into false, because both callers have to go on: one then reports no settings,
// the other puts the damaged text aside. After false, `settings` must not be used.
bool ReadSettings(const MXMLElement& stored, MXMLElement& settings)
{
    try {
        stored.LoadElementFromData(settings, true);
        return true;
    } catch (const MException&) {
        return false;
    }
}

// Makes the attribute name for a product's size. Spaces and control characters are left out, so
// "My Plugin 2" gives "DefaultSizeMyPlugin2", and products whose names differ only in spaces share
// one entry.
MString GetSizeName(const MString& productName)
{
    MString name = "DefaultSize";
    for (const char16_t character : productName.ToU16())
        if (character > u' ')
            name += character;
    return name;
}

} // namespace

bool MUserPreferences::IsSurroundEnabled()
{
    return LoadPluginConfiguration().GetAttribute("Surround", "0").ToInteger() != 0;
}

void MUserPreferences::SetSurroundEnabled(bool on)
{
    SetPluginSwitch("Surround", on);
}

bool MUserPreferences::IsConfirmationEnabled()
{
    return LoadPluginConfiguration().GetAttribute("ConfirmationEnabled", "1").ToInteger() != 0;
}

void MUserPreferences::SetConfirmationEnabled(bool on)
{
    SetPluginSwitch("ConfirmationEnabled", on);
}

std::optional<bool> MUserPreferences::GetTabletMode()
{
    // FindAttribute tells a missing entry from a stored 0, which GetAttribute with a default could
    // not.
    const MXMLElement root = LoadPluginConfiguration();
    const MString* stored = root.FindAttribute("TabletMode");
    return stored ? std::optional(stored->ToInteger() != 0) : std::nullopt;
}

void MUserPreferences::SetTabletMode(bool on)
{
    SetPluginSwitch("TabletMode", on);
}

bool MUserPreferences::IsAutomationCompatibilityMode()
{
    // On unless 0 is stored. This one is in the global configuration, unlike the switches above.
    return LoadGlobalConfiguration().GetAttribute("AutomationCompatibilityMode", "1").ToInteger() != 0;
}

void MUserPreferences::SetAutomationCompatibilityMode(bool on)
{
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.SetInt64Attribute("AutomationCompatibilityMode", on); });
}

bool MUserPreferences::IsOnlinePresetExchangeEnabled()
{
    return LoadPluginConfiguration().GetAttribute("OnlinePresetExchange", "0").ToInteger() != 0;
}

void MUserPreferences::SetOnlinePresetExchangeEnabled(bool on)
{
    SetPluginSwitch("OnlinePresetExchange", on);
}

MString MUserPreferences::GetPresetExchangeServer()
{
    return LoadPluginConfiguration().GetAttribute("PresetExchangeServer");
}

void MUserPreferences::AddOnlinePresetExchangeEntry()
{
    const MString name = "OnlinePresetExchange";
    // Looks first, so that the file is changed only when the entry is missing. The value is read
    // again inside the change: a choice that has come into the root by then stays, and only a
    // missing one becomes "0".
    if (LoadPluginConfiguration().FindAttribute(name) == nullptr)
        ChangePluginConfiguration([&](MXMLElement& root) { root.SetAttribute(name, root.GetAttribute(name, "0")); });
}

MString MUserPreferences::GetSupportServer()
{
    return LoadPluginConfiguration().GetAttribute("SupportServer");
}

// Forces a web address: the shell opens the result, and would run whatever else the entry names.
MString MUserPreferences::GetWebSite()
{
    const MString site = LoadPluginConfiguration().GetAttribute("WebSite");
    // The prefix has to stand at position 0, in capitals or not. An empty entry counts as
    // complete, so that it stays empty instead of becoming a bare prefix.
    const bool isComplete = site.IsEmpty() || site.FindNoCase("http://") == 0 || site.FindNoCase("https://") == 0;
    return isComplete ? site : "http://" + site;
}

MString MUserPreferences::GetSupportMail()
{
    return LoadPluginConfiguration().GetAttribute("SupportMail");
}

MEditorMode MUserPreferences::GetEditorMode()
{
    const MXMLElement root = LoadGlobalConfiguration();
    const MString* name = root.FindAttribute("EditorMode");
    return name ? ParseEnumName<MEditorMode>(*name) : MEditorMode::Knobs;
}

void MUserPreferences::SetEditorMode(MEditorMode mode)
{
    // The mode is stored by its name, so enumerators can be reordered without touching stored
    // choices, but not renamed.
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.SetAttribute("EditorMode", GetEnumName(mode)); });
}

MSize MUserPreferences::GetDefaultSize(const MString& productName)
{
    // "800,600" and "800;600" both give 800 x 600. A missing entry is an empty text, which has no
    // numbers to scan, so the size stays 0 x 0.
    const MString text = LoadGlobalConfiguration().GetAttribute(GetSizeName(productName));
    MSize size;
    // Some files have a semicolon.
    MFormat::Scan(text.Find(u',') >= 0 ? "{0},{1}" : "{0};{1}", text).NextInt(size.width).NextInt(size.height);
    return size;
}

void MUserPreferences::SetDefaultSize(const MString& productName, MSize size)
{
    const MString text = Format("{0},{1}", size.width, size.height);
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.SetAttribute(GetSizeName(productName), text); });
}

void MUserPreferences::ResetDefaultSize(const MString& productName)
{
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.RemoveAttribute(GetSizeName(productName)); });
}

void MUserPreferences::SetDefaultSettings(const MXMLElement& settings)
{
    ChangeGlobalConfiguration([&](MXMLElement& root) {
        MXMLElement& stored = root.GetOrAddSubItem("DefaultSettings");
        // Old settings that can't be read are kept under "DamagedDefaultSettings" before the new
        // ones overwrite them. Readable or empty ones are simply replaced.
        MXMLElement old;
        if (!stored.GetText().IsEmpty() && !ReadSettings(stored, old))
            root.AddSubItem("DamagedDefaultSettings", stored.GetText());
        stored.StoreElementAsData(settings, true);
    });
}

std::optional<MXMLElement> MUserPreferences::GetDefaultSettings()
{
    const MXMLElement root = LoadGlobalConfiguration();
    const MXMLElement* stored = root.FindSubItem("DefaultSettings");
    MXMLElement settings;
    // A missing entry and a damaged one give the same result, so callers can't tell them apart.
    if (stored == nullptr || !ReadSettings(*stored, settings))
        return std::nullopt;
    return settings;
}
