#include "gui/window/MTopLevel.h"

#include "core/MGuard.h"
#include "core/files/MFile.h"
#include "core/files/MFilePath.h"
#include "gui/window/MWindows.h"
#include "io/xml/MXMLElement.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"

namespace {

constexpr const char* rootName = "ControlState";

// Far beyond every desktop, and far from overflowing.
constexpr std::int64_t farthest = 1 << 20;

int ReadCoordinate(const MXMLElement& element, const char* name, int otherwise)
{
    const MString* text = element.FindAttribute(name);
    return text != nullptr ? static_cast<int>(std::clamp(text->ToInteger(), -farthest, farthest)) : otherwise;
}

// Whether a stored place is off the nearest monitor: it was stored with other ones, or for a minimized window.
bool IsFarOff(const MRect& stored, const MRect& monitor)
{
    return stored.Intersected(monitor.Shrunk(-monitor.width, -monitor.height)) != stored;
}

// Nothing for a file that is missing or damaged.
std::optional<MXMLElement> Read(const MString& path)
{
    try {
        if (MXMLElement state; !path.IsEmpty() && MFile::Exists(path) && MXMLParser::ParseFile(state, path))
            return state;
    } catch (const MException&) {
    }
    return std::nullopt;
}

void Write(const MControl& window, MXMLElement state, const MString& path)
{
    if (path.IsEmpty())
        return;
    window.SaveState(state);
    // Most windows close as they were. Saving waits for the disk, which may be busy recording.
    if (Read(path) == state)
        return;
    MFile::CreatePath(ExtractFilePath(path));
    MXMLWriter::SaveFile(state, path, MXMLWriter::Form::Compact);
}

} // namespace

MString MTopLevel::GetStateFilePath() const
{
    const MString& folder = MWindows::Get().stateFolder;
    if (folder.IsEmpty() || window.name.IsEmpty())
        return {};
    // The name may come from a description, and must not lead into another folder.
    return JoinPath(folder, MakeFileName(window.name) + ".winstate");
}

bool MTopLevel::ShouldWriteStateFile() const
{
    const bool accepted = modalResult == MModalValue::None || modalResult == MModalValue::OK;
    // A window that never got as far as reading its file would overwrite it with defaults.
    return options.autoSaveState && stateLoaded && (accepted || !options.saveOnlyOnOk);
}

void MTopLevel::WriteStateFile() const
{
    MGuard("MTopLevel::WriteStateFile", [&] { Write(window, MXMLElement(rootName), GetStateFilePath()); });
}

// Saves only the view state, for a window in its destructor, whose controls' data may be gone. The rest of the file
// stays.
void MTopLevel::UpdateViewInStateFile()
{
    options.saveValues = false;
    MGuard("MTopLevel::UpdateViewInStateFile", [&] {
        const MString path = GetStateFilePath();
        Write(window, Read(path).value_or(MXMLElement(rootName)), path);
    });
}

void MTopLevel::ReadStateFile()
{
    MGuard("MTopLevel::ReadStateFile", [&] {
        if (const std::optional<MXMLElement> state = Read(GetStateFilePath()))
            window.LoadState(*state);
    });
}

// Where an embedded window stands is the host's matter.
bool MTopLevel::SavePlacement(MXMLElement& element) const
{
    const bool savesPosition = options.saveWindowPos && !embedded;
    if (savesPosition) {
        element.SetInt64Attribute("windowposx", GetRectangle().left);
        element.SetInt64Attribute("windowposy", GetRectangle().top);
    }
    if (options.saveWindowSize && maximized) {
        element.SetAttribute("maximized", "1");
    } else if (options.saveWindowSize) {
        element.RemoveAttribute("maximized");
        element.SetInt64Attribute("windowsizex", window.size.width);
        element.SetInt64Attribute("windowsizey", window.size.height);
    }
    return savesPosition;
}

void MTopLevel::LoadPlacement(const MXMLElement& element)
{
    if (embedded || (!options.saveWindowPos && !options.saveWindowSize))
        return;
    const bool wasMaximized = element.GetAttribute("maximized").ToInteger() != 0;
    if (!wasMaximized && !element.HasAttribute("windowposx"))
        return;

    const MRect stored = { ReadCoordinate(element, "windowposx", window.position.x),
        ReadCoordinate(element, "windowposy", window.position.y),
        std::max(1, ReadCoordinate(element, "windowsizex", window.size.width)),
        std::max(1, ReadCoordinate(element, "windowsizey", window.size.height)) };
    const MRect area = MWindows::Get().GetSystem().GetWorkArea(stored.Position());
    if (!IsFarOff(stored, area)) {
        // Set the size even of a collapsed window. The minimal size follows when the whole file has been read.
        window.size = stored.Size().AtMost(area.Size()).AtMost(options.maximalSize);
        SetRectangle(MRect::At(stored.Position(), window.size).MovedInto(area));
        options.moveToScreenCenter = false;
    }
    if (wasMaximized) {
        Maximize();
        options.moveToScreenCenter = false;
    }
}
