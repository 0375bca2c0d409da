#pragma once

#include "core/MShared.h"
#include "values/descriptions/MSetting.h"

#include <type_traits>

// The path from a record to one of its fields, member by member: MField<&BandPoint::dynamics, &Dynamics::attack>.
template <auto... members>
struct MField {
    static constexpr auto& Of(auto& record) { return (record.*....*members); }
};

// A setting that is a field of a record. The field's type tells the kind: a floating-point number, a whole number, an
// enumeration with names, or a bool.
//
//     constinit const MSettingOf<MGate> hold(MField<&MGate::hold>(),
//         { .storedName = "Hold", .label = "Hold", .range = { 0, 2 }, .text = &MillisecondsTextCallback });
template <typename Record>
class MSettingOf : public MSetting {
public:
    template <typename Field>
    constexpr MSettingOf(Field, const MSetting& description)
        : MSetting(description)
        , get([](const Record& record) { return static_cast<double>(Plain(Field::Of(record))); })
        , set([](Record& record, double value) { Field::Of(record) = Convert<ValueOf<Field>>(value); })
    {
        using Value = ValueOf<Field>;
        if constexpr (std::is_enum_v<Value>) {
            kind = Kind::Enumeration;
            items = &GetEnumNames<Value>;
        } else if constexpr (std::is_integral_v<Value>) {
            kind = std::is_same_v<Value, bool> ? Kind::Switch : Kind::Integer;
        }
    }

    // A setting that is no single field, like one choice that stands for two switches. The description says its kind.
    constexpr MSettingOf(double (*get)(const Record&), void (*set)(Record&, double), const MSetting& description)
        : MSetting(description)
        , get(get)
        , set(set)
    {
    }

    // WithText gives a copy of the setting whose text in editors depends on the rest of the record.
    using Formatter = MString (*)(const Record&, double value);
    using Parser = std::optional<double> (*)(const Record&, const MString& typed);
    constexpr MSettingOf WithText(Formatter newFormatter, Parser newParser) const
    {
        MSettingOf copy = *this;
        copy.formatter = newFormatter;
        copy.parser = newParser;
        return copy;
    }
    using MSetting::GetText, MSetting::Parse;
    MString GetText(const Record& record, double value) const
    {
        return formatter ? formatter(record, Clamp(value)) : GetText(value);
    }
    std::optional<double> Parse(const Record& record, const MString& typed) const
    {
        return parser ? parser(record, typed) : Parse(typed);
    }

    double Get(const Record& record) const { return get(record); }
    // The value is brought into the range.
    void Set(Record& record, double value) const { set(record, Clamp(value)); }
    void Reset(Record& record) const { set(record, defaultValue); }

    double GetPosition(const Record& record) const { return PositionOf(Get(record)); }
    void SetPosition(Record& record, double position) const { set(record, ValueAt(position)); }

    void Store(const MXMLDocument& document, Record& record) const
    {
        if (const std::optional<double> loaded = StoreValue(document, Get(record)))
            set(record, *loaded);
    }

private:
    template <typename Value>
    static Value Plain(const Value& value)
    {
        return value;
    }
    template <typename Value>
    static Value Plain(const MShared<Value>& value)
    {
        return value;
    }
    template <typename Field>
    using ValueOf = decltype(Plain(Field::Of(std::declval<Record&>())));

    template <typename Value>
    static Value Convert(double value)
    {
        if constexpr (std::is_enum_v<Value>)
            return static_cast<Value>(static_cast<int>(value));
        else
            return static_cast<Value>(value);
    }

    double (*get)(const Record& record);
    void (*set)(Record& record, double value);
    Formatter formatter = nullptr;
    Parser parser = nullptr;
};

// Reset or store all settings of a record. The table is a list of pointers to their descriptions.
void ResetSettings(const auto& table, auto& record)
{
    for (const auto* setting : table)
        setting->Reset(record);
}

void StoreSettings(const MXMLDocument& document, const auto& table, auto& record)
{
    for (const auto* setting : table)
        setting->Store(document, record);
}
