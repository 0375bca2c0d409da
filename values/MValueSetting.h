#pragma once

#include "values/MValue.h"
#include "values/descriptions/MSettingOf.h"

#include <cmath>
#include <functional>

// An MValue for a described setting: range, scale, default, text, items and help come from its MSetting.
class MValueSetting : public MValue {
public:
    using Getter = std::function<double()>;
    using Setter = std::function<void(double)>;

    // Stores the number itself, starting at the default.
    explicit MValueSetting(const MSetting& setting);
    // For a number that has to be looked up or locked. The setter is given only valid values that differ from the
    // current one.
    MValueSetting(const MSetting& setting, Getter get, Setter set);
    // Edits the field of a record that outlives it and that nobody else uses. All others are reached through MLive.
    template <typename Record>
    MValueSetting(const MSettingOf<Record>& setting, Record& record)
        : MValueSetting(
            setting, [&] { return setting.Get(record); }, [&](double value) { setting.Set(record, value); })
    {
    }

    double GetValue() const { return get(); }
    bool SetValue(double value);

    MString GetText() const override { return TextOf(get()); }
    MString GetTextAt(double position) const override { return TextOf(setting.ValueAt(position)); }
    bool SetText(const MString& text) override;
    double GetNormalized() const override { return setting.PositionOf(get()); }
    bool SetNormalized(double position) override { return SetValue(setting.ValueAt(position)); }
    // Moves by `stepSize`, or by one item. Equal steps back end exactly where the first ones began.
    bool Step(int count) override;
    bool Increment(int count, int acceleration) override;
    bool ResetToDefault() override { return SetValue(defaultValue); }
    void Validate() override { SetValue(get()); }

    int GetItemCount() const override;
    MString GetItemText(int item) const override { return TextOf(setting.GetRange().minimum + item); }
    bool SetItemIndex(int item) override { return SetValue(setting.GetRange().minimum + item); }
    int GetItemIndex() const override;
    const MSetting* GetSetting() const override { return &setting; }

    void Save(MXMLElement& element) const override;
    void Load(const MXMLElement& element) override;

    // The description's default, unless the owner sets another, as each band does for its frequency.
    double defaultValue;
    double stepSize = 0.001; // in positions
    // Optional replacements for the description's text conversions, where the text depends on more than the number.
    std::function<MString(double)> formatText;
    std::function<std::optional<double>(const MString&)> parseText;

private:
    MString TextOf(double value) const { return formatText ? formatText(value) : setting.GetText(value); }
    double ValueAfterSteps(double position) const;

    const MSetting& setting;
    Getter get;
    Setter set;
    // The steps that have led to the present value. They are forgotten when something else changes it.
    struct Steps {
        double from = 0;
        int count = 0;
        double to = std::nan("");
    } steps;
};
