#pragma once

#include "io/xml/MXMLElement.h"
#include "values/descriptions/MEditorMode.h"
#include "values/geometry/MSize.h"

#include <optional>

// The user's choices for all instances. Each call reads or changes a file of Configuration.h, so none is for the audio
// thread. Changes raise an exception when they can't be kept.
class MUserPreferences {
public:
    static bool IsSurroundEnabled(); // whether the surround mode is offered at all
    static void SetSurroundEnabled(bool on);
    static bool IsConfirmationEnabled();
    static void SetConfirmationEnabled(bool on);
    static std::optional<bool> GetTabletMode(); // nothing while the user has never chosen
    static void SetTabletMode(bool on);
    // See MAudioPluginAutomation::automationCompatibilityMode.
    static bool IsAutomationCompatibilityMode();
    static void SetAutomationCompatibilityMode(bool on);

    // Whether presets are exchanged with other users once a week, and the "host:port" of the server; empty for none.
    static bool IsOnlinePresetExchangeEnabled();
    static void SetOnlinePresetExchangeEnabled(bool on);
    static MString GetPresetExchangeServer();
    // Writes "off" where the user has never chosen, so that the file shows the entry.
    static void AddOnlinePresetExchangeEntry();

    // The maker's other addresses; each is empty where there is none.
    static MString GetSupportServer(); // "host:port" for the update check and for notes
    static MString GetWebSite(); // begins with "http://" or "https://"
    static MString GetSupportMail();

    static MEditorMode GetEditorMode();
    static void SetEditorMode(MEditorMode mode);

    // The size that a product's editors open with, 0 x 0 while the user has kept none.
    static MSize GetDefaultSize(const MString& productName);
    static void SetDefaultSize(const MString& productName, MSize size);
    static void ResetDefaultSize(const MString& productName);

    // The settings that new instances start with, when there are any that can be read.
    static std::optional<MXMLElement> GetDefaultSettings();
    static void SetDefaultSettings(const MXMLElement& settings);
};
