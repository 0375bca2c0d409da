#pragma once

#include "gui/graphs/MAxisRenderer.h"
#include "gui/graphs/MMeterItem.h"

#include <optional>

class MStaticAxis;

// A panel of meters and their scales, in the order in which they are added: rows of horizontal bars for up to two
// channels, or columns of vertical ones for up to eight. It polls the levels on its own timer, so the audio code knows
// no control. The levels have to outlive it, and have no other reader.
//
//     MPeakMeter& meters = panel.Add<MPeakMeter>("Meters", MAxis::Vertical);
//     meters.AddAxisdB();
//     meters.AddPeakMeter("In", plugin.meters.input);
class MPeakMeter : public MControl {
public:
    static constexpr int interval = 40; // milliseconds
    static constexpr MSize valueSize{ 40, 14 }; // of a number, at 100 %

    MPeakMeter(MControl* parent, MString name, MAxis barDirection);

    // Add a meter of one of the kinds in MeterKinds.h.
    MMeterItem& AddPeakMeter(const MString& meterName, MMeterLevels& amplitudes);
    MMeterItem& AddGainRangeMeter(
        const MString& meterName, MMeterLevels& attenuation, MMeterLevels& boost, MGraphRange decibels);
    MMeterItem& AddGainReductionMeter(
        const MString& meterName, MMeterLevels& reductions, std::optional<double> lowestDecibels = {});
    // Add a dB scale. Its ticks face the meter that follows, or else the one before. A step of 0 divides it into
    // quarters.
    MStaticAxis& AddAxisdB();
    MStaticAxis& AddAxisdBLogarithmic(MGraphRange decibels, int step = 0);
    // Adds an empty row or column, whose client control is exactly as long as the bars.
    MControl& AddLane(const MString& laneName);
    void AddSpacer();

    void ResetValues();
    void ResetLevels();
    // Lets the user choose the channels, when there are more than it shows.
    void ShowContextMenu();

    MAxis GetBarDirection() const { return barDirection; }
    int GetMaximalChannelCount() const { return barDirection == MAxis::Horizontal ? 2 : 8; }
    int GetFirstChannel() const { return firstChannel; }

protected:
    void OnTimer() override;

private:
    friend class MMeterItem;

    MMeterItem& AddItem(MMeterItem& item);
    MStaticAxis& AddAxis(MAxisRenderer renderer);
    void DressLane(MControl& lane, const MString& title) const;
    MButton& AddValueBox(MControl& lane) const;
    int CountShownChannels() const { return std::min(totalChannels, GetMaximalChannelCount()); }

    const MAxis barDirection;
    MLayout& lanes;
    std::vector<MMeterItem*> items;
    int totalChannels = 0; // the channel count of the first meter
    int firstChannel = 0;
};
