#pragma once

class MXMLDocument;

// An object whose settings can be kept as presets.
class MPresetClient {
public:
    // Saves the settings into an empty element, or loads them from a plain one and brings up to date what depends on
    // them. False when there is nothing to save or to load into. The library holds no lock meanwhile.
    virtual bool StorePreset(const MXMLDocument& preset) = 0;

protected:
    ~MPresetClient() = default;
};
