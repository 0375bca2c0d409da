#pragma once

#include "core/MData.h"
#include "hosts/MHostParameters.h"
#include "hosts/MHostTransport.h"

#include <memory>

// One instance of the plugin that a host has asked for, with everything that the formats have in common.
class MHostedPlugin {
    std::unique_ptr<MAudioPlugin> plugin;

public:
    // Raises an exception when there can be no instance.
    explicit MHostedPlugin(MString formatName);
    ~MHostedPlugin();

    MAudioPlugin* operator->() const { return plugin.get(); }

    // All settings as hosts keep them in their projects, the same bytes for every format. Loading takes plain documents
    // as well. Both raise an exception when they fail.
    MData SaveState();
    void LoadState(const MData& bytes);

    MHostParameters parameters;
    MHostTransport transport;
};
