#pragma once

#include "gui/window/MControl.h"

// Shows how far a position has come from a minimum to a maximum, as a bar and in per cent.
class MProgressBar : public MControl {
public:
    explicit MProgressBar(MControl* parent, MString name = {});

    void SetRange(double newMinimum, double newMaximum);
    double GetProgressPosition() const { return current; }
    // Cheap enough for every turn of a long loop: only what has changed is painted.
    void SetProgressPosition(double newPosition);

    // Below 0 and above 1 outside the range; 1 when the range is empty.
    double GetProgress(double at) const { return minimum == maximum ? 1 : (at - minimum) / (maximum - minimum); }
    double GetFraction() const { return GetProgress(current); }
    MString GetText() const;

    MControlLook GetLook() const override;
    MStretchFlags GetStretchFlags() const override { return { .horizontal = true }; }
    bool HasOwnHelp() const override { return true; }
    void WriteHelp(MXMLElement& help) const override;
    void LoadFromXml(const MXMLElement& element) override;

protected:
    void Paint(MDrawer& drawer) override;

private:
    int GetPercentage() const;
    int GetBarEnd() const;

    double minimum = 0;
    double maximum = 100;
    double current = 0;
};
