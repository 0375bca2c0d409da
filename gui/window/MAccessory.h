#pragma once

class MXMLElement;

// An object that a control owns and that adds to the control's state and help, as the buttons of its caption do.
class MAccessory {
public:
    virtual ~MAccessory() = default;

    // Saves into the owning control's element; called only in windows that save values. False when it wrote nothing.
    virtual bool SaveState(MXMLElement& element) const = 0;
    virtual void LoadState(const MXMLElement& element) = 0;
    virtual bool HasHelp() const = 0;
};
