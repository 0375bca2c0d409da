#pragma once

#include "editors/plugin/settings/MBaseStyleConfiguration.h"

// The "Style configuration" of the editor: beside the colours, the installed styles and the size of everything.
class MTexturedStyleConfiguration final : public MBaseStyleConfiguration {
public:
    static bool ShowConfiguration(MControl& owner, MTexturedStyle& style);

private:
    MTexturedStyleConfiguration(MControl& owner, MTexturedStyle& style);

    void AddStyles();
    void AddSize(MControl& panel);
};
