#pragma once

#include "adapter/control/MMultiParameterTexts.h"
#include "adapter/control/MSettingParameter.h"

#include <memory>

class MAudioPlugin;

// Runs one multiparameter: offers its parameters to hosts, and moves its targets. Any thread may call. The effect lock
// guards the data, so a second caller waits and its value is applied afterwards.
class MMultiParameterControl {
public:
    MMultiParameterControl(MAudioPlugin& plugin, MMultiParameter& data, const MSettingParameter::Context& context);
    void CreateParameters(int number); // counts from 1

    // Sets every target to what the present value means.
    void ApplyValue();

    // The user's actions in the editor. They notify the host, so call them without locks.
    void SetValue(double value);
    void StartSwitch();
    void Randomize(double amount); // see MAutomationAdapter::Randomize
    // Learning: see MMultiParameter. Every parameter but the multiparameter's own value can be learned.
    void StartRecording(MMultiParameter::OldLinks oldLinks);
    void RecordParameterChange(int index, double value);
    void CleanUpItems();

    MParameterTarget GetOwnParameter() const { return { valueParameter->GetID(0), valueParameter->firstIndex }; }
    MString GetValueText() const;
    std::optional<double> ParseValue(const MString& text) const;

    // For the audio thread, with the effect lock held. Call PrepareSwitch before a block (true when a ramp runs in it)
    // and AdvanceSwitch before each sub-block.
    bool PrepareSwitch();
    void AdvanceSwitch(double seconds);

private:
    class ValueParameter;
    class TargetParameter;

    void Add(std::unique_ptr<MSettingParameter> parameter, const MString& idPrefix, int recordTag);

    MAudioPlugin& plugin;
    MMultiParameter& data;
    const MSettingParameter::Context context;
    MMultiParameterTexts texts;
    MAutomationAdapter* valueParameter = nullptr;
    bool isApplying = false; // guards against recursion: a target may lead back here
};
