#pragma once

#include "values/MValue.h"
#include "values/descriptions/MScale.h"

#include <algorithm>
#include <memory>

// Wraps another value and bends its positions, to give the low end of its range more of a control's travel. Everything
// else is forwarded. The wrapped value is owned, or has to outlive the wrapper.
template <int power>
class MValueScalePower : public MValue {
public:
    explicit MValueScalePower(std::unique_ptr<MValue> value)
        : owned(std::move(value))
        , wrapped(*owned)
    {
    }
    explicit MValueScalePower(MValue& value)
        : wrapped(value)
    {
    }

    MString GetText() const override { return wrapped.GetText(); }
    MString GetTextAt(double position) const override { return wrapped.GetTextAt(Bend(position, scale)); }
    bool SetText(const MString& text) override { return wrapped.SetText(text); }
    const MCharFilter& GetCharFilter() const override { return wrapped.GetCharFilter(); }
    double GetNormalized() const override { return Unbend(wrapped.GetNormalized(), scale); }
    bool SetNormalized(double position) override { return wrapped.SetNormalized(Bend(position, scale)); }
    // A step is a thousandth of the control's travel, wherever it stands.
    bool Step(int count) override { return SetNormalized(std::clamp(GetNormalized() + count * 0.001, 0.0, 1.0)); }
    bool Increment(int count, int acceleration) override { return wrapped.Increment(count, acceleration); }
    bool ResetToDefault() override { return wrapped.ResetToDefault(); }
    void Validate() override { wrapped.Validate(); }
    int GetItemCount() const override { return wrapped.GetItemCount(); }
    MString GetItemText(int item) const override { return wrapped.GetItemText(item); }
    bool SetItemIndex(int item) override { return wrapped.SetItemIndex(item); }
    int GetItemIndex() const override { return wrapped.GetItemIndex(); }
    void Save(MXMLElement& element) const override { wrapped.Save(element); }
    void Load(const MXMLElement& element) override { wrapped.Load(element); }
    void LoadDefinition(const MXMLElement& element) override { wrapped.LoadDefinition(element); }

private:
    static constexpr MScale scale{ power };

    std::unique_ptr<MValue> owned;
    MValue& wrapped;
};

using MValueScaleSqr = MValueScalePower<2>;
