#pragma once

#include "core/text/MString.h"

class MAudioEffectPluginToAudioPluginAdapter;
class MControl;

// The commands that reach the maker, at the addresses of MUserPreferences. Their forms and messages open over the
// control, and they return when the server has answered.
namespace Support {

void CheckForUpdates(MControl& parent, const MString& product);
// The path begins with "/".
void OpenPage(const MString& path);
void MailSupport(MControl& parent, const MString& product);

// When these can't be sent, the form comes back with all that was typed.
void SendNote(MControl& parent, const MString& product);
void SubmitPreset(MControl& parent, MAudioEffectPluginToAudioPluginAdapter& plugin);

} // namespace Support
