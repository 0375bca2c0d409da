#pragma once

#include <vector>

class MAutomationAdapter;
class MSettingsChange;
class MXMLDocument;

// A setting of an effect that is a whole curve or wave, and that hosts know as many parameters. adapter/special/ has
// the kinds.
class MSpecialParameter {
public:
    // The automation adapters for its host parameters. This object owns them.
    virtual std::vector<MAutomationAdapter*> GetAdapters() const = 0;
    // Stores the parameter in a child of the effect's element. A load must make all its changes through `change`.
    virtual void Store(const MXMLDocument& document, MSettingsChange& change) = 0;
    // Takes settings that are bred from its presets, if its kind has any. Call it without locks.
    virtual void RandomizeFromPresets() { }

    int randomPeriod = 1; // it takes part in one of this many randomisations of its effect

protected:
    ~MSpecialParameter() = default;
};
