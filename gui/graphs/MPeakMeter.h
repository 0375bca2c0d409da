#pragma once

#include "gui/graphs/MAxisRenderer.h"
#include "gui/graphs/MMeterItem.h"

#include <optional>

class MStaticAxis;

// A panel of meters and their scales, in the order in which they are added: rows of horizontal bars for up to two
// channels, or columns of vertical ones for up to eight. It looks at the levels on a timer of its own, so the sound
// knows no control. The levels outlive it, and nobody else takes from them.
//
//     MPeakMeter& meters = panel.Add<MPeakMeter>("Meters", MAxis::Vertical);
//     meters.AddAxisdB();
//     meters.AddPeakMeter("In", plugin.meters.input);
class MPeakMeter : public MControl {
public:
    static constexpr int interval = 40; // milliseconds
    static constexpr MSize valueSize{ 40, 14 }; // of a number, at 100 %

    MPeakMeter(MControl* parent, MString name, MAxis barDirection);

    // See MeterKinds.h.
    MMeterItem& AddPeakMeter(const MString& meterName, MMeterLevels& amplitudes);
    MMeterItem& AddGainRangeMeter(
        const MString& meterName, MMeterLevels& attenuation, MMeterLevels& boost, MGraphRange decibels);
    MMeterItem& AddGainReductionMeter(
        const MString& meterName, MMeterLevels& reductions, std::optional<double> lowestDecibels = {});
    // Their ticks face the meter that follows, or else the one before. The step 0 gives quarters.
    MStaticAxis& AddAxisdB();
    MStaticAxis& AddAxisdBLogarithmic(MGraphRange decibels, int step = 0);
    // An empty row or column, whose client control is exactly as long as the bars.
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
    int totalChannels = 0; // those of the first meter
    int firstChannel = 0;
};
