#pragma once

#include <vector>

class MAutomationAdapter;
class MSettingsChange;
class MXMLDocument;

// A setting of an effect that is a whole curve or wave, and that hosts know as many parameters. adapter/special/ has
// the kinds.
class MSpecialParameter {
public:
    // They belong to this object.
    virtual std::vector<MAutomationAdapter*> GetAdapters() const = 0;
    // In a child of the effect's element. Loading changes nothing but through the change.
    virtual void Store(const MXMLDocument& document, MSettingsChange& change) = 0;
    // Takes settings that are bred from its presets, if its kind has any. Call it without locks.
    virtual void RandomizeFromPresets() { }

    int randomPeriod = 1; // when its effect is randomised as a whole, it takes part once in so many times

protected:
    ~MSpecialParameter() = default;
};
