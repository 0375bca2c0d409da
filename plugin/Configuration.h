#pragma once

#include "io/xml/MXMLElement.h"

#include <functional>

// The two small files with settings that belong to the user, not to a song. "Plugin" is for all of the maker's products
// on this machine, "Global" for this product.
//
// Loading never fails: a file that is missing or damaged is an empty element. A change loses nobody else's values, and
// raises when it isn't possible (see MSharedDocument).
using ConfigurationChange = std::function<void(MXMLElement& root)>;

MXMLElement LoadPluginConfiguration();
void ChangePluginConfiguration(const ConfigurationChange& change);

MXMLElement LoadGlobalConfiguration();
void ChangeGlobalConfiguration(const ConfigurationChange& change);
