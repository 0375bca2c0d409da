#pragma once

#include "dsp/MMeterLevels.h"
#include "gui/graphs/MBarMeter.h"
#include "gui/graphs/MMeterBallistics.h"

class MPeakMeter;

// One meter of an MPeakMeter: a name, a bar for each channel, and the highest values since they were reset. Horizontal
// bars have a number each, vertical ones one for all. MeterKinds.h says what the bars and numbers show.
class MMeterItem : public MControl {
public:
    // Fetches the peaks measured since the last call, and shows them.
    void Look();
    void ResetValues(); // resets the numbers
    void ResetLevels(); // resets the numbers and the bars
    void SetChannelCount(int count); // hides the other bars

    MStretchFlags GetStretchFlags() const override { return MStretchFlags::Both(); }
    const MMeterLevels& GetSource() const { return *sides.front().source; }

protected:
    // Each source gets its own ballistics, and has to outlive the meter.
    MMeterItem(MControl* parent, const MString& name, const std::vector<MMeterLevels*>& sources);

    const MMeterBallistics& GetBallistics(int channel, int side = 0) const { return sides[side].channels[channel]; }
    virtual std::vector<MBarMeter::Range> GetRanges(int channel) const = 0;
    virtual MString GetValueText(double value) const = 0;

private:
    struct Side {
        MMeterLevels* source;
        std::vector<MMeterBallistics> channels;
        int idleLooks = 0;
    };

    void BuildChannelMeters();
    void UpdateDisplay();
    void OnChannelBarClick(const MOnClickParams&);
    void OnRightClick(const MOnClickParams&);

    MPeakMeter& group;
    std::vector<Side> sides;
    std::vector<MBarMeter*> bars;
    MButton* valueBox = nullptr;
    int channelCount = 0;
};
