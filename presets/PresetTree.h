#pragma once

#include "io/xml/MXMLElement.h"

#include <set>
#include <vector>

// The XML structure of preset files, exported folders and the messages of the exchange. The root's name is ignored.
//
//     <Valtrixpresets>
//         <Directory Name="Drums">
//             <preset compressed="1" name="Kick">78DA...</preset>
//         </Directory>
//     </Valtrixpresets>
//
// A compressed preset holds its plain element as the hexadecimal digits of a zlib stream. A name that is missing reads
// as an empty one.
namespace PresetTree {

constexpr const char* presetTag = "preset";
constexpr const char* presetName = "name";
constexpr const char* compressedMark = "compressed";
constexpr const char* folderTag = "Directory";
constexpr const char* folderName = "Name";
// An attribute of the root, and of presets that were received or offered to others: see MPresetExchange.h.
constexpr const char* exchangeIndex = "ExchangeIndex";

using Elements = std::vector<MXMLElement*>;

// A folder's direct children.
Elements GetPresets(const MXMLElement& folder);
Elements GetFolders(const MXMLElement& folder);
// All presets in the order in which they are numbered: a folder's own ones, then those of each folder in it.
Elements CollectPresetNodes(const MXMLElement& folder);

// Cuts the names of presets and folders that are longer than anyone would type. Each step through the presets handles
// all of them.
constexpr int maximalNameLength = 1000;
void ShortenNames(MXMLElement& folder);

bool IsCompressed(const MXMLElement& preset);
// Compresses all presets in a folder; those without a name stay plain. Returns how many have changed.
int CompressPresets(MXMLElement& folder);
// The plain element from the digits of a compressed preset, or from any preset. Both raise for damaged contents.
MXMLElement Expand(const MString& digits);
MXMLElement LoadCompressedPresetContents(const MXMLElement& preset);

// A preset's fingerprint is equal for all its copies, also after they were compressed or exchanged.
std::u16string GetFingerprint(const MXMLElement& preset);
std::set<std::u16string> CollectFingerprints(const MXMLElement& folder);

// The way in which MergePresets treats a preset whose name the folder already has. An exact duplicate is never added.
enum class SameName { Skip, Keep };
// Adds what the target lacks, folder by folder, and marks it with the exchange index. Returns how many presets these
// are.
int MergePresets(MXMLElement& target, const MXMLElement& source, std::int64_t index, SameName sameName);

} // namespace PresetTree
