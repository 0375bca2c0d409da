#pragma once

#include "io/xml/MXMLElement.h"
#include "values/MValueChoice.h"
#include "values/MValueStorage.h"
#include "values/descriptions/MEnumNames.h"

// One item of an enumeration that has a name table. The initial item is the default.
template <typename E>
class MValueEnum : public MValueChoice {
public:
    explicit MValueEnum(MValueStorage<E> storage = {})
        : storage(storage)
    {
        Validate();
        defaultItem = GetIndex();
    }

    E GetValue() const { return storage.Get(); }

    int GetItemCount() const override { return GetEnumNames<E>().Count(); }
    MString GetItemText(int item) const override { return GetEnumNames<E>().Get(item); }
    // An unknown name gives the fallback of the enumeration.
    bool SetText(const MString& text) override { return SetItemIndex(GetEnumNames<E>().Parse(text)); }
    int GetIndex() const override { return static_cast<int>(storage.Get()); }

    void LoadDefinition(const MXMLElement& element) override
    {
        MValue::LoadDefinition(element);
        const MString defaultName = element.GetAttribute("default", element.GetAttribute("value", GetText()));
        defaultItem = GetEnumNames<E>().Parse(defaultName);
        SetText(element.GetAttribute("value", defaultName));
    }

protected:
    void StoreIndex(int item) override { storage.Set(static_cast<E>(item)); }

private:
    MValueStorage<E> storage;
};
