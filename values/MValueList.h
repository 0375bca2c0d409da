#pragma once

#include "core/text/MStringList.h"
#include "values/MValueChoice.h"
#include "values/MValueStorage.h"

#include <span>

// One of the texts of a list that someone else keeps. The initial item is the default.
class MValueList : public MValueChoice {
public:
    MValueList(MValueStorage<int> storage, std::span<const char* const> names);
    MValueList(MValueStorage<int> storage, const MStringList& texts);

    int GetItemCount() const override;
    MString GetItemText(int item) const override;
    // Takes the first item of that text, without regard to case.
    bool SetText(const MString& text) override;
    int GetIndex() const override { return storage.Get(); }

protected:
    void StoreIndex(int item) override { storage.Set(item); }

private:
    MValueStorage<int> storage;
    std::span<const char* const> names;
    const MStringList* texts = nullptr;
};
