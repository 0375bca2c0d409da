#pragma once

#include "adapter/control/MParameterTarget.h"
#include "adapter/control/MValueMapping.h"
#include "dsp/MEnvelopeComputer.h"
#include "values/descriptions/MSettingOf.h"

#include <array>

// One parameter that a multiparameter moves, with the range, shape and banks through which it does so.
struct MMultiParameterLink {
    static constexpr int maximalBanks = 32;

    using MappingSetting = MSettingOf<MValueMapping>;
    static const MappingSetting valueSetting, maxValueSetting, rangeSetting, rangeModeSetting, invertSetting;
    // The settings that hosts automate, in the order that their saved projects rely on.
    static constexpr const MappingSetting* automated[] = { &valueSetting, &maxValueSetting, &rangeSetting };
    static MValueMapping GetNewMapping();
    static const MSettingOf<MMultiParameterLink> firstRangeSetting, shapeSetting, interpolateSetting;

    MMultiParameterLink();
    // Loading needs a newly made link. Banks are stored separately.
    void Store(const MXMLDocument& document);
    void StoreBankValues(const MXMLDocument& document, int bankCount);
    bool HasBanks() const; // whether they differ from those of a new link

    // Gives the link another target. With the first one it is switched on, and every bank gets its present position.
    void SetTarget(const MParameterTarget& newTarget, double position);

    const MEnvelope& GetShape() const { return shape; }
    void SetShape(const MEnvelope& newShape);

    // Where the target stands when the multiparameter stands at this position.
    double MapThroughRange(double position, const MMultiParameterLink& first) const;
    double MapThroughBanks(double position, int bankCount) const;

    bool isEnabled = true;
    MParameterTarget target;
    MValueMapping mapping = GetNewMapping();
    bool usesFirstRange = false; // use the first link's mapping, except for its inversion
    bool usesShape = false;
    std::array<float, maximalBanks> banks;
    bool interpolates = true; // between banks; else the nearest one counts

    // While the multiparameter learns: the positions that the target has been moved between, and whether the link is
    // there only because of that.
    std::optional<MRange> recorded;
    bool isPlaceholder = false;

private:
    MEnvelope shape;
    mutable MEnvelopeComputer shapeComputer;
};
