#pragma once

#include "io/xml/MXMLElement.h"

#include <functional>

// The two small files with settings that belong to the user, not to a song. "Plugin" is for all of the maker's products
// on this machine, "Global" for this product.
//
// Loading never fails: a file that is missing or damaged is an empty element. A change reads the file again, so that
// nobody else's values are lost, and replaces it as a whole. It raises when that isn't possible, and the old file stays
// then. What can't be read any more is kept beside the new file, with ".damaged" behind its name.
using ConfigurationChange = std::function<void(MXMLElement& root)>;

MXMLElement LoadPluginConfiguration();
void ChangePluginConfiguration(const ConfigurationChange& change);

MXMLElement LoadGlobalConfiguration();
void ChangeGlobalConfiguration(const ConfigurationChange& change);
