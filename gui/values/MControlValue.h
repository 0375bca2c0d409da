#pragma once

#include "gui/window/MControlContent.h"
#include "values/MValueHandle.h"

#include <functional>

class MMenu;

// The base of all controls that edit an MValue. Limits, steps and texts are the value's business; the control shows it,
// and posts onNotify whenever the user has changed it. Changes by others show with the next pass over the windows, or
// with Actualise. Without a value the control is empty and does nothing.
//
//     grid.Add<MKnob>("gain", band[BandSettings::gain]);
//
// CreateTracker.h makes such a control together with its label.
class MControlValue : public MControlContent {
public:
    // The ends of an interval. A single value counts as the lower end.
    enum class End { Lower, Upper };

    ~MControlValue() override;

    MValue* GetValue(End end = End::Lower) const { return GetHandle(end).Get(); }
    const MValueHandle& GetHandle(End end = End::Lower) const { return end == End::Lower ? value : maxValue; }
    // A value that was made from a setting brings its help along.
    void SetValue(MValueHandle newValue, MValueHandle newMaxValue = {});
    bool IsInterval() const { return value && maxValue; }
    bool HasItems() const { return GetItemCount() > 0; }

    // These change the value as the user would, and so post onNotify.
    void StepValue(int count, End end = End::Lower);
    void SetNormalizedValue(double position, End end = End::Lower);
    void ResetValues();
    void CycleValue(int step); // wraps around from the last item to the first
    void ShowValueMenu();
    void AskValue(End end = End::Lower);

    void Actualise() override;
    MControlLook GetLook() const override;
    MSize GetContentSize() override;
    MStretchFlags GetStretchFlags() const override { return { .horizontal = true }; }
    bool HasOwnHelp() const override { return true; }
    bool SaveState(MXMLElement& element) const override;
    void LoadState(const MXMLElement& element) override;
    void LoadFromXml(const MXMLElement& element) override;

    bool valueMenuEnabled = true;
    bool textEntryEnabled = true;

protected:
    MControlValue(MControl* parent, MString name, MControlType type, MValueHandle value, MValueHandle maxValue = {});

    // Runs an operation on the value; if it returns true, shows the change and posts onNotify.
    void Change(End end, const std::function<bool(MValue&)>& operation);
    void OnChanged();
    int GetItemCount() const;
    bool HasValueMenu() const;
    double GetShownPosition() const { return shown.end; }

    void UpdateClientRectangle() override;

private:
    void OrderEnds();
    MString GetTextAt(double position) const;
    void ChooseItem(int item);
    void DropPopups();
    void OnValueMenuClosed(const MOnNotifyParams&);

    MValueHandle value, maxValue;
    MControlLook::Range shown; // the position that matches the shown text, even if the value has changed since
    std::unique_ptr<MMenu> menu;
    MControlRef prompt; // while it asks for a text
};
