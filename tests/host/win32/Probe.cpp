#include "gui/window/win32/Win32Values.h"
#include "hosts/CreateEffect.h"
#include "hosts/CreatePluginObject.h"
#include "tests/support/gui/MProbeEditor.h"

// The product with another editor. What that says goes into an environment variable, which outlives the library.
std::unique_ptr<MAudioPlugin> CreatePluginObject()
{
    auto plugin = std::make_unique<MCorvaneAudioEffectPlugin>("Probe", CreateEffect());
    MProbeEditor::Install(*plugin, [](const MString& text) {
        wchar_t before[1024] = {};
        GetEnvironmentVariableW(L"PROBE_SAYS", before, std::size(before));
        SetEnvironmentVariableW(L"PROBE_SAYS", (before + ToWide(text) + L";").c_str());
    });
    return plugin;
}
