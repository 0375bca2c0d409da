#pragma once

#include "core/text/MNameMap.h"

class MAudioPluginAutomation;

// Documents refer to parameters by their identifiers, because numbers and names change between versions. This finds
// them again. It knows the parameters that the plugin has when it is made.
class MParameterLookup {
public:
    explicit MParameterLookup(const MAudioPluginAutomation& plugin);

    // -1 for an unknown identifier. An empty identifier stands for parameter 0.
    int FindParameterByID(const MString& id) const;
    // Like FindParameterByID, but also understands the names that earlier versions wrote, and failing that takes the
    // parameter with the most similar identifier.
    int FindParameterByName(const MString& name) const;

private:
    const MAudioPluginAutomation& plugin;
    MNameMap<int> byID;
    MNameMap<int> byPlainName; // without dashes
};
