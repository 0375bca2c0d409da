#pragma once

#include "core/MShared.h"
#include "io/xml/MXMLElement.h"

#include <algorithm>
#include <concepts>
#include <span>
#include <type_traits>
#include <vector>

// The argument of every function that stores settings: the element that holds them, and whether they are saved into it
// or loaded from it. One function then serves both directions:
//
//     void MGate::Store(const MXMLDocument& document)
//     {
//         document.Store("threshold", threshold, -60.0);
//         document.Store("enabled", enabled, true);
//     }
class MXMLDocument {
public:
    // Loading a longer list raises. A curve drawn across a whole screen has fewer points, and the limit keeps the work
    // per audio block bounded.
    static constexpr std::size_t maximalListItems = 4096;

    static MXMLDocument Save(MXMLElement& element) { return { element, true }; }
    static MXMLDocument Load(MXMLElement& element) { return { element, false }; }

    bool IsSaving() const { return saving; }
    bool IsLoading() const { return !saving; }
    MXMLElement& GetElement() const { return element; }

    // A document for the child of that name, saving or loading like this one. A missing child is appended.
    MXMLDocument GetSubItem(const MString& name) const { return { element.GetOrAddSubItem(name), saving }; }

    // Stores a list of objects that have a Store operation, each as a child element of that name.
    template <typename Item>
    void StoreList(const MString& name, std::vector<Item>& items) const
    {
        if (saving) {
            element.RemoveSubItems(name);
            for (Item& item : items)
                item.Store(Save(element.AddSubItem(name)));
            return;
        }
        CheckListLength(name);
        items.clear();
        for (MXMLElement& child : element)
            if (child.GetName().EqualsNoCase(name))
                items.emplace_back().Store(Load(child));
    }

    // One setting as one attribute: a text, a decimal number (12 significant digits), or 1 and 0 for true and false.
    // Loading without the attribute sets the default.
    void Store(const MString& name, MString& value, const MString& defaultValue = {}) const;
    template <typename Value>
    requires std::is_arithmetic_v<Value>
    void Store(const MString& name, Value& value, std::type_identity_t<Value> defaultValue = {}) const
    {
        constexpr bool isFloating = std::floating_point<Value>;
        if (saving) {
            if constexpr (isFloating)
                element.SetDoubleAttribute(name, value);
            else if constexpr (std::is_unsigned_v<Value>)
                element.SetUInt64Attribute(name, value);
            else
                element.SetInt64Attribute(name, value);
        } else if (const MString* text = element.FindAttribute(name); text == nullptr) {
            value = defaultValue;
        } else {
            if constexpr (isFloating)
                value = static_cast<Value>(text->ToDouble());
            else
                value = static_cast<Value>(text->ToInteger());
        }
    }

    // Like Store, but writes no attribute for a value at its default.
    template <typename Value>
    requires std::is_arithmetic_v<Value>
    void StoreUnlessDefault(const MString& name, Value& value, std::type_identity_t<Value> defaultValue) const
    {
        if (saving && value == defaultValue)
            element.RemoveAttribute(name);
        else
            Store(name, value, defaultValue);
    }

    // Like StoreUnlessDefault, but clamps a loaded value to the range. Text that is no number loads as the default.
    template <typename Value>
    requires std::is_arithmetic_v<Value>
    void StoreInRange(const MString& name, Value& value, std::type_identity_t<Value> defaultValue,
        std::type_identity_t<Value> minimum, std::type_identity_t<Value> maximum) const
    {
        if (saving)
            StoreUnlessDefault(name, value, defaultValue);
        else
            value = static_cast<Value>(
                std::clamp<double>(element.GetAttribute(name).ToDouble(defaultValue), minimum, maximum));
    }

    // Overloads for numbers that other threads may use meanwhile. Saving never writes to the number.
    template <typename Value>
    void Store(const MString& name, MShared<Value>& shared, std::type_identity_t<Value> defaultValue) const
    {
        StoreShared(shared, [&](Value& value) { Store(name, value, defaultValue); });
    }
    template <typename Value>
    void StoreUnlessDefault(const MString& name, MShared<Value>& shared, std::type_identity_t<Value> defaultValue) const
    {
        StoreShared(shared, [&](Value& value) { StoreUnlessDefault(name, value, defaultValue); });
    }
    template <typename Value>
    void StoreInRange(const MString& name, MShared<Value>& shared, std::type_identity_t<Value> defaultValue,
        std::type_identity_t<Value> minimum, std::type_identity_t<Value> maximum) const
    {
        StoreShared(shared, [&](Value& value) { StoreInRange(name, value, defaultValue, minimum, maximum); });
    }

    // Numbered attributes: "Item" from 0 on gives Item0, Item1 and so on. Bytes are written only where they differ from
    // the default; floats have six decimals, and missing ones load as 0.
    void StoreByteValueArray(
        const MString& prefix, int firstNumber, std::span<std::int8_t> values, std::int8_t defaultValue = 0) const;
    void StoreFloatValueArray(const MString& prefix, int firstNumber, std::span<float> values) const;

private:
    MXMLDocument(MXMLElement& element, bool saving)
        : element(element)
        , saving(saving)
    {
    }

    template <typename Value, typename Operation>
    void StoreShared(MShared<Value>& shared, Operation&& store) const
    {
        Value value = shared;
        store(value);
        if (!saving)
            shared = value;
    }

    void CheckListLength(const MString& name) const;

    // Some documents hold an entry as a child element with the attribute "value"; the child takes precedence over an
    // attribute.
    MString LoadEntry(const MString& name, const MString& defaultValue) const;

    MXMLElement& element;
    bool saving;
};
