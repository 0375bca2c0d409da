#include "adapter/control/MIDITexts.h"

#include "adapter/control/MController.h"
#include "core/text/MFormat.h"
#include "core/text/Translate.h"

namespace {

constexpr std::pair<int, const char*> controllerNames[] = { { 0, "Bank select" }, { 1, "Modulation wheel" },
    { 2, "Breath controller" }, { 4, "Foot controller" }, { 5, "Portamento time" }, { 6, "Data entry MSB" },
    { 7, "Main volume" }, { 8, "Balance" }, { 10, "Pan" }, { 12, "Effect control 1" }, { 13, "Effect control 2" },
    { 16, "General purpose 1" }, { 17, "General purpose 2" }, { 18, "General purpose 3" }, { 19, "General purpose 4" },
    { 64, "Damper pedal" }, { 65, "Portamento" }, { 66, "Sostenuto" }, { 67, "Soft pedal" },
    { 68, "Legato footswitch" }, { 69, "Hold 2" }, { 70, "Sound variation" }, { 71, "Timbre/harmonic content" },
    { 72, "Release time" }, { 73, "Attack time" }, { 74, "Brightness" }, { 80, "General purpose 5" },
    { 81, "General purpose 6" }, { 82, "General purpose 7" }, { 83, "General purpose 8" }, { 84, "Portamento control" },
    { 91, "Effects 1 depth" }, { 92, "Effects 2 depth" }, { 93, "Effects 3 depth" }, { 94, "Effects 4 depth" },
    { 95, "Effects 5 depth" }, { 96, "Data increment" }, { 97, "Data decrement" }, { 121, "Reset controllers" },
    { 122, "Local control" }, { 123, "All notes off" }, { 124, "Omni off" }, { 125, "Omni on" }, { 126, "Mono on" },
    { 127, "Poly on" } };

// The names of the sources from MController::Aftertouch on.
constexpr const char* furtherSourceNames[] = { "Aftertouch", "Pitch-bend", "Velocity (on & off)", "Velocity (on)" };

MString FormatChannel(double channel)
{
    return channel == 0 ? Translate("All") : MString::FromInt64(static_cast<int>(channel));
}

std::optional<double> ParseChannel(const MString& text)
{
    return text.EqualsNoCase(FormatChannel(0)) ? 0 : ParseNumber(text);
}

MString FormatSource(double value)
{
    const int source = static_cast<int>(value);
    if (source >= MController::Aftertouch)
        return Translate(furtherSourceNames[source - MController::Aftertouch]);
    for (const auto& [number, name] : controllerNames)
        if (number == source)
            return Format("{0} - {1}", number, name);
    return MString::FromInt64(source);
}

std::optional<double> ParseSource(const MString& text)
{
    for (int source = MController::Aftertouch; source <= MController::VelocityOn; ++source)
        if (text.EqualsNoCase(FormatSource(source)))
            return source;
    return ParseNumber(text);
}

} // namespace

constinit const MTextCallback MIDIChannelTextCallback(FormatChannel, ParseChannel);
constinit const MTextCallback MIDISourceTextCallback(FormatSource, ParseSource);
