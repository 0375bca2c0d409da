#pragma once

#include "adapter/special/MSpecialField.h"
#include "core/threads/MLocker.h"
#include "plugin/MPlugin.h"
#include "plugin/MSpecialParameter.h"
#include "values/MLive.h"

// The names of a special parameter, and its place in the list that hosts show.
struct MSpecialNames {
    MString identifier; // of its element in documents
    MString name;
    MString category = {};
    MString subcategory = {};
    int recordTag = 0;
};

// A special parameter as its effect holds it. Hosts, documents and windows share one copy of the record. The audio
// thread has a second one, which differs only during ramps. Both are under the effect's lock. MSpecialRecord.cpp lists
// the records for which it is compiled.
template <typename Record, typename Computer>
class MSpecialRecord : public MSpecialParameter {
public:
    // The computer for the audio thread; hold the effect's lock. It is prepared anew after a change, without
    // allocating.
    Computer& GetComputer()
    {
        if (std::exchange(isComputerStale, false))
            computer->Prepare(sounding);
        return *computer;
    }

    // The live record for windows. The host is told of the parameters that a change has moved.
    MLive<Record> GetLive()
    {
        return MLive<Record>({ .changeCount = [this] { return changeCount.Get(); },
            .read = [this](Record& copy) { copy = Get(); },
            .change = [this](const auto& edit) { Change(edit); } });
    }
    Record Get() const
    {
        const MLocker held(effect.lock);
        return settings;
    }
    // An edit that raises changes nothing. Call it without locks, and not on the audio thread.
    void Change(const std::function<void(Record&)>& edit);

    std::vector<MAutomationAdapter*> GetAdapters() const override;
    void Store(const MXMLDocument& document, MSettingsChange& change) override;

    const MSpecialNames names;

protected:
    MSpecialRecord(MPlugin& effect, MSpecialNames names, Record first, std::vector<MSpecialFieldGroup<Record>> groups);
    ~MSpecialRecord();

private:
    class ParameterSpecialBase;

    void NoteChange();
    void Reserve(const Record& record);

    MPlugin& effect;
    const Record defaults;
    Record settings = defaults;
    Record sounding = defaults;
    const std::unique_ptr<Computer> computer = std::make_unique<Computer>();
    bool isComputerStale = true;
    MChangeCount changeCount;
    std::vector<std::unique_ptr<ParameterSpecialBase>> adapters;
};
