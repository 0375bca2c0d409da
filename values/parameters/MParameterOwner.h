#pragma once

// What the parameters of an effect tell it when hosts or editors change them, on whatever thread that happens.
class MParameterOwner {
public:
    // The index counts in the effect's table; -1 stands for all.
    virtual void OnParameterChange(int index) = 0;
    // The effect has to prepare itself anew before the next block.
    virtual void NeedUpdate() = 0;

protected:
    ~MParameterOwner() = default;
};
