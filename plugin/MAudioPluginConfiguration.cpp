#include "core/text/MFormat.h"
#include "plugin/Configuration.h"
#include "plugin/MAudioPlugin.h"

namespace {

void SetPluginSwitch(const MString& name, bool on)
{
    ChangePluginConfiguration([&](MXMLElement& root) { root.SetInt64Attribute(name, on); });
}

bool ReadSettings(const MXMLElement& stored, MXMLElement& settings)
{
    try {
        stored.LoadElementFromData(settings, true);
        return true;
    } catch (const MException&) {
        return false;
    }
}

} // namespace

bool MAudioPlugin::IsSurroundEnabled()
{
    return LoadPluginConfiguration().GetAttribute("Surround", "0").ToInteger() != 0;
}

void MAudioPlugin::SetSurroundEnabled(bool on)
{
    SetPluginSwitch("Surround", on);
}

bool MAudioPlugin::IsConfirmationEnabled()
{
    return LoadPluginConfiguration().GetAttribute("ConfirmationEnabled", "1").ToInteger() != 0;
}

void MAudioPlugin::SetConfirmationEnabled(bool on)
{
    SetPluginSwitch("ConfirmationEnabled", on);
}

MEditorMode MAudioPlugin::GetEditorMode() const
{
    const MXMLElement root = LoadGlobalConfiguration();
    return root.HasAttribute("EditorMode") ? ParseEnumName<MEditorMode>(root.GetCachedAttribute()) : defaultEditorMode;
}

void MAudioPlugin::SetEditorMode(MEditorMode mode)
{
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.SetAttribute("EditorMode", GetEnumName(mode)); });
}

MEditorSize MAudioPlugin::GetDefaultSize() const
{
    const MString text = LoadGlobalConfiguration().GetAttribute("DefaultSize" + GetNameWithoutSpaces());
    MEditorSize size;
    // Some files have a semicolon.
    MFormat::Scan(text.Find(u',') >= 0 ? "{0},{1}" : "{0};{1}", text).NextInt(size.width).NextInt(size.height);
    return size;
}

void MAudioPlugin::SetDefaultSize(const MEditorSize& size)
{
    const MString text = Format("{0},{1}", size.width, size.height);
    ChangeGlobalConfiguration(
        [&](MXMLElement& root) { root.SetAttribute("DefaultSize" + GetNameWithoutSpaces(), text); });
}

void MAudioPlugin::ResetDefaultSize()
{
    ChangeGlobalConfiguration([&](MXMLElement& root) { root.RemoveAttribute("DefaultSize" + GetNameWithoutSpaces()); });
}

void MAudioPlugin::SetDefaultSettingsToCurrent()
{
    MXMLElement settings("Settings");
    Store(MXMLDocument::Save(settings));
    ChangeGlobalConfiguration([&](MXMLElement& root) {
        MXMLElement& stored = root.GetOrAddSubItem("DefaultSettings");
        MXMLElement old;
        if (!stored.GetText().IsEmpty() && !ReadSettings(stored, old))
            root.AddSubItem("DamagedDefaultSettings", stored.GetText());
        stored.StoreElementAsData(settings, true);
    });
}

bool MAudioPlugin::LoadDefaultSettings()
{
    const MXMLElement root = LoadGlobalConfiguration();
    const MXMLElement* stored = root.FindSubItem("DefaultSettings");
    MXMLElement settings;
    if (stored == nullptr || !ReadSettings(*stored, settings))
        return false;
    Store(MXMLDocument::Load(settings));
    return true;
}
