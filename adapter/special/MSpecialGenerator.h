#pragma once

#include "adapter/special/MSpecialRecord.h"
#include "dsp/generator/MSignalGeneratorComputer.h"
#include "presets/MPresetManager.h"

// A signal generator of an effect. Hosts know its shape, steps, transformations and added harmonics.
class MSpecialGenerator final : public MSpecialRecord<MSignalGenerator, MSignalGeneratorComputer>,
                                private MPresetClient {
public:
    // Whether hosts also know the harmonics generator and the first 64 harmonics.
    enum class Harmonics { Hidden, Automated };

    MSpecialGenerator(MPlugin& effect, MSpecialNames names, Harmonics harmonics, MSignalGenerator first = {});

    void Store(const MXMLDocument& document, MSettingsChange& change) override;
    void RandomizeFromPresets() override { presets.GenerateRandomSettingsSmart(); }

    MPresetManager presets{ MPresetKind::SignalGenerator(), *this };

private:
    bool StorePreset(const MXMLDocument& preset) override;
};
