#pragma once

// The effect, as its parameters notify it when hosts or editors change them. Calls come on any thread.
class MParameterOwner {
public:
    // The index counts in the effect's table; -1 stands for all.
    virtual void OnParameterChange(int index) = 0;
    // Asks the effect to apply its parameters anew before the next block.
    virtual void NeedUpdate() = 0;

protected:
    ~MParameterOwner() = default;
};
