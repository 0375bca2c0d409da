#include "presets/MPresetExchange.h"

#include "core/MDateTime.h"
#include "core/MGuard.h"
#include "io/MHexaStream.h"
#include "io/MMemoryStream.h"
#include "io/network/MHTTPStream.h"
#include "io/xml/MXMLParser.h"
#include "io/xml/MXMLWriter.h"
#include "presets/PresetTree.h"

using namespace PresetTree;

namespace {

constexpr const char* lastExchange = "LastOnlineExchange";

[[noreturn]] void ThrowServerError()
{
    throw MException(Translate("Could not access the preset exchange server."), MException::NetworkFailure);
}

void Step(MProgress& progress, int position)
{
    progress.SetPosition(position);
    progress.CheckCancelled();
}

enum class EmptyFolders { Keep, Drop };

// Copies the folders and the wanted presets, and nothing else that the source holds.
void CopyPresets(MXMLElement& target, const MXMLElement& source, EmptyFolders emptyFolders,
    const std::function<bool(const MXMLElement& preset)>& isWanted)
{
    for (const MXMLElement& child : source) {
        if (child.GetName().EqualsNoCase(presetTag) && isWanted(child)) {
            target.AddSubItem({}) = child;
        } else if (child.GetName().EqualsNoCase(folderTag)) {
            MXMLElement& folder = target.AddSubItem(folderTag);
            folder.SetAttribute(folderName, child.GetAttribute(folderName));
            CopyPresets(folder, child, emptyFolders, isWanted);
            if (emptyFolders == EmptyFolders::Drop && folder.GetSubItemCount() == 0)
                folder.Remove();
        }
    }
}

// A preset that still has its proposed name, such as "Preset 3", counts as unfinished.
bool IsWorthOffering(const MXMLElement& preset)
{
    const MString name = preset.GetAttribute(presetName);
    return !preset.HasAttribute(exchangeIndex) && !name.IsEmpty() && name.FindNoCase("preset") < 0;
}

// Presets that were stored while the server was waited for are offered next time.
void MarkAsOffered(MXMLElement& root, const MPresetFolder& offered)
{
    const std::set<std::u16string> known = CollectFingerprints(offered.GetElement());
    for (MXMLElement* preset : CollectPresetNodes(root))
        if (!preset->HasAttribute(exchangeIndex) && known.contains(GetFingerprint(*preset)))
            preset->SetAttribute(exchangeIndex, "0");
}

} // namespace

MPresetExchange::MPresetExchange(MPresetManager& manager, const MString& server)
    : library(manager.library)
    , kind(manager.kind)
    , address("http://" + server + "/monlinepresetexchange.php")
{
}

bool MPresetExchange::IsDue()
{
    const MString last = library.Read().GetElement().GetAttribute(lastExchange);
    return MGuard("MPresetExchange::IsDue", true,
        [&] { return MDateTime::NowLocal().ToSeconds() - MDateTime::Parse(last).ToSeconds() > intervalDays * 86400; });
}

int MPresetExchange::Perform(MProgress& progress)
{
    const MPresetFolder before = library.Read();
    startTime = MDateTime::NowLocal().ToString();
    try {
        Receive(progress);
    } catch (const MException&) {
        progress.CheckCancelled();
        library.Change([&](MXMLElement & root) -> auto& {
            root.SetAttribute(lastExchange, startTime);
            return root;
        });
        ThrowServerError();
    }
    Step(progress, 2);

    DropUnwantedPresets(before.GetElement().GetAttribute(exchangeIndex).ToInteger(), progress);
    Step(progress, 3);

    MXMLElement offer = before.GetElement();
    offer.SetAttribute(lastExchange, startTime);
    offer.ClearSubItems();
    CopyPresets(offer, before.GetElement(), EmptyFolders::Keep, IsWorthOffering);
    const bool sends = !CollectPresetNodes(offer).empty();
    Step(progress, 4);
    if (sends)
        Send(offer, progress);

    // It is too late to cancel: the server has the presets, and would get them again.
    progress.SetPosition(steps);
    return Keep(sends ? &before : nullptr);
}

void MPresetExchange::Receive(MProgress& progress)
{
    MHTTPStream reply([&] { progress.Refresh(); });
    reply.Post(MHTTPUrl(address), { { "id", kind.typeName }, { "cmd", "receive" } });
    Step(progress, 1);
    progress.SetText(Translate("Performing online preset exchange"));
    if (!reply.Request())
        ThrowServerError();

    MMemoryStream bytes;
    MHexaStream(reply).CopyTo(bytes);
    bytes.Seek(0);
    MXMLParser::ParseZLibOrPlain(received, bytes);
    if (received.GetAttributes().IsEmpty() && received.GetSubItemCount() == 0)
        ThrowServerError();
    for (const MXMLElement* preset : CollectPresetNodes(received))
        preset->GetRequiredAttribute(presetName);
}

void MPresetExchange::DropUnwantedPresets(std::int64_t firstNew, MProgress& progress)
{
    std::int64_t highest = 0;
    MXMLElement news;
    CopyPresets(news, received, EmptyFolders::Drop, [&](const MXMLElement& preset) {
        progress.Refresh(); // a large preset takes a while to read, and the host may wait for the end
        const std::int64_t index = preset.GetAttribute(exchangeIndex, "-1").ToInteger();
        highest = std::max(highest, index);
        return index >= firstNew && kind.CanLoad(preset);
    });
    received = news;
    newIndex = std::min<std::int64_t>(highest, INT32_MAX - 1) + 1;
}

void MPresetExchange::Send(const MXMLElement& offer, MProgress& progress) const
{
    MMemoryStream packed;
    MXMLWriter::SaveZLib(offer, packed);
    MHTTPStream reply([&] { progress.Refresh(); });
    reply.Post(MHTTPUrl(address), { { "id", kind.typeName }, { "cmd", "send" }, { "data", packed.ReadAsHex(true) } });
    const bool isTaken = MGuard("MPresetExchange::Send", false, [&] {
        MString line = reply.Request() ? reply.ReadRequiredLine() : MString();
        line.Trim();
        return line.EqualsNoCase("OK");
    });
    if (!isTaken) {
        progress.CheckCancelled();
        ThrowServerError();
    }
}

int MPresetExchange::Keep(const MPresetFolder* offered)
{
    int added = 0;
    library.Change([&](MXMLElement & root) -> auto& {
        if (offered)
            MarkAsOffered(root, *offered);
        added = MergePresets(root, received, newIndex, SameName::Skip);
        root.SetAttribute(lastExchange, startTime);
        root.SetInt64Attribute(exchangeIndex, newIndex);
        return root;
    });
    return added;
}
