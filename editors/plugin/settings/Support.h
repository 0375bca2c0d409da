#pragma once

#include "core/text/MString.h"

class MAudioEffectPluginToAudioPluginAdapter;
class MControl;

// The commands that reach the maker, at the addresses of MUserPreferences. Their forms and messages open over the
// control, and they return when the server has answered.
namespace Support {

void CheckForUpdates(MControl& parent, const MString& product);
// Opens a page of the maker's web site. The path begins with "/".
void OpenPage(const MString& path);
void MailSupport(MControl& parent, const MString& product);

// When sending fails, these two show their form again with all that was typed.
void SendNote(MControl& parent, const MString& product);
void SubmitPreset(MControl& parent, MAudioEffectPluginToAudioPluginAdapter& plugin);

} // namespace Support
