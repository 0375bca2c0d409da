#pragma once

#include "values/MValue.h"
#include "values/MValueStorage.h"
#include "values/descriptions/MValueTextHandler.h"

#include <concepts>
#include <type_traits>

// A number in a range: double, float, int, short or long long. Whole numbers are items, one each.
//
// The public fields may be changed by the owner, who then calls Validate when the range became smaller.
template <typename T>
class MValueNumber : public MValue {
public:
    // The type used for arithmetic, so that no step or typed number overflows before it is clamped.
    using Wide = std::conditional_t<std::integral<T>, long long, double>;

    // The initial value is clamped to the range and becomes the default.
    explicit MValueNumber(
        MValueStorage<T> storage = {}, T minimum = 0, T maximum = 100, const MValueTextHandler* textHandler = nullptr);

    T GetValue() const { return storage.Get(); }
    // Clamps the value to the range and stores it; NaN is ignored.
    bool SetValue(Wide value);

    MString GetText() const override { return TextOf(GetValue()); }
    MString GetTextAt(double position) const override { return TextOf(Correct(ValueAt(position))); }
    bool SetText(const MString& text) override;
    const MCharFilter& GetCharFilter() const override;
    double GetNormalized() const override;
    bool SetNormalized(double position) override { return SetValue(ValueAt(position)); }
    bool Step(int count) override;
    bool Increment(int count, int acceleration) override;
    bool ResetToDefault() override { return SetValue(defaultValue); }
    void Validate() override;
    int GetItemCount() const override;
    void Save(MXMLElement& element) const override;
    void Load(const MXMLElement& element) override;
    void LoadDefinition(const MXMLElement& element) override;

    T minimum;
    T maximum;
    T defaultValue;
    T step;
    T maximalIncrement;
    MString format = "{0}"; // shows the number when there is no text handler
    const MValueTextHandler* textHandler;

protected:
    virtual Wide ValueAt(double position) const;
    virtual MString TextOf(Wide value) const;
    // Maps a requested value to the nearest one that may be stored.
    virtual Wide Correct(Wide value) const;
    // Sets the step sizes. A step above a hundredth of the range is reduced to that, and the largest increment to a
    // tenth.
    void SetSteps(double newStep, double newMaximalIncrement);

private:
    bool IsHexadecimal() const; // whether the format shows the number so
    MString WithoutPrefix(const MString& text) const;

    MValueStorage<T> storage;
};

extern template class MValueNumber<double>;
extern template class MValueNumber<float>;
extern template class MValueNumber<int>;
extern template class MValueNumber<short>;
extern template class MValueNumber<long long>;
