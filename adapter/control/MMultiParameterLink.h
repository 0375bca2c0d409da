#pragma once

#include "adapter/control/MParameterTarget.h"
#include "adapter/control/MValueMapping.h"
#include "dsp/MEnvelopeComputer.h"
#include "values/descriptions/MSettingOf.h"

#include <array>

// What a multiparameter does to one parameter.
struct MMultiParameterLink {
    static constexpr int mostBanks = 32;

    using MappingSetting = MSettingOf<MValueMapping>;
    static const MappingSetting valueSetting, maxValueSetting, rangeSetting, rangeModeSetting, invertSetting;
    // In the order that the projects of hosts know.
    static constexpr const MappingSetting* automated[] = { &valueSetting, &maxValueSetting, &rangeSetting };
    static MValueMapping GetNewMapping();
    static const MSettingOf<MMultiParameterLink> firstRangeSetting, shapeSetting, interpolateSetting;

    MMultiParameterLink();
    // Loads into a new link. Banks are stored apart, and only by multiparameters that use them.
    void Store(const MXMLDocument& document);
    void StoreBankValues(const MXMLDocument& document, int bankCount);

    // The link of a new multiparameter, which has one only because it can't have none.
    bool IsUnused() const { return !isEnabled && target.id.IsEmpty(); }

    const MEnvelope& GetShape() const { return shape; }
    void SetShape(const MEnvelope& newShape);

    // Where the target stands when the multiparameter stands at this position.
    double MapThroughRange(double position, const MMultiParameterLink& first) const;
    double MapThroughBanks(double position, int bankCount) const;

    bool isEnabled = true;
    MParameterTarget target;
    MValueMapping mapping = GetNewMapping();
    bool usesFirstRange = false; // the mapping of the first link, but for its inversion
    bool usesShape = false;
    std::array<float, mostBanks> banks;
    bool interpolates = true; // between banks; else the nearest one counts

    // While the multiparameter learns: the positions that the target has been moved between, and whether the link is
    // there only because of that.
    std::optional<MRange> recorded;
    bool isPlaceholder = false;

private:
    MEnvelope shape;
    mutable MEnvelopeComputer shapeComputer;
};
