#pragma once

#include "gui/window/layouts/MLayout.h"

// Keeps margins free and takes no controls. The margins are real pixels: pass them through ScaleX and ScaleY.
class MLayoutOccupyBorder : public MLayout {
public:
    struct Margins {
        int left = 0;
        int top = 0;
        int right = 0;
        int bottom = 0;
    };

    explicit MLayoutOccupyBorder(MControl& owner, int all = 0)
        : MLayoutOccupyBorder(owner, Margins{ all, all, all, all })
    {
    }
    MLayoutOccupyBorder(MControl& owner, Margins margins)
        : MLayout(owner)
        , margins(margins)
    {
    }

    void AddControl(MControl& control) override;
    MRect Arrange(const MRect& area) override;
    void ComputeSize(MSizeNeeds& needs, Measure measure) override;
    void LoadFromXml(const MXMLElement& element) override;

    Margins margins;
};
