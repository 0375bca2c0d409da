#pragma once

#include "adapter/control/MMultiParameter.h"

#include <functional>

class MAudioEffectPluginToAudioPluginAdapter;
class MOutputGainMatcher;
class MPresetDialogs;

// Fills and arranges the banks of one multiparameter. Banks count from 0. The targets follow every change, and the host
// hears of the multiparameter's value. Call it without locks.
class MBankTools {
public:
    enum class Order { Increasing, Decreasing };

    MBankTools(MAudioEffectPluginToAudioPluginAdapter& plugin, int multiParameter);

    // How close the multiparameter's value is to a bank: 255 on it, falling to 0 at its neighbours.
    static int GetIndicatorLevel(const MMultiParameter& multiParameter, int bank);

    // Moves the multiparameter to a bank.
    void LoadBank(int bank) const;
    // Stores the targets' current values in a bank.
    void SaveBank(int bank) const;
    // Fills a bank with the values that random settings would give the targets. The random settings are never heard.
    void RandomizeBank(int bank) const;

    void MoveBank(int from, int to) const;
    void SortBanks(int link, Order order) const; // by the values of that link
    void ReverseBanks() const;

    // MatchGains corrects the effect's gain in each bank, from four seconds of what the host plays. The gain has to be
    // one of the targets. When the user cancels or anything fails, all settings are as before. Shows its errors.
    bool CanMatchGains() const { return FindGain() >= 0; }
    void MatchGains(MPresetDialogs& dialogs) const;

private:
    MMultiParameter Read() const;
    void Change(const std::function<void(MMultiParameter&)>& change) const;
    void ApplyValue() const;
    int FindGain() const; // the effect's gain among the plugin's parameters, or -1
    bool MeasureBanks(MOutputGainMatcher& matcher, MPresetDialogs& dialogs) const; // false when cancelled

    MAudioEffectPluginToAudioPluginAdapter& plugin;
    const int index;
};
