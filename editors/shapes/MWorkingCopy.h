#pragma once

#include "values/MLive.h"

// An editor's copy of a live record. Every change of it is handed to the owner at once. It tells the editor's own
// changes from those of others, such as a host that loads a state. It is a handle: its copies share one state.
template <typename Record>
class MWorkingCopy {
public:
    explicit MWorkingCopy(const MLive<Record>& live)
        : state(std::make_shared<State>(State{ live, *live, *live, live.GetRevision() }))
    {
    }

    // References hold until the next Follow or Change.
    const Record& operator*() const { return state->copy; }
    const Record* operator->() const { return &state->copy; }

    // Takes over what others have changed. Returns a count that grows with every change, theirs or the editor's.
    int Follow() const
    {
        const std::uint64_t revision = state->live.GetRevision();
        if (revision != state->liveRevision && *state->live != state->copy) {
            state->copy = state->found = *state->live;
            ++state->changes;
            ++state->foreignChanges;
        }
        state->liveRevision = revision;
        return state->changes;
    }
    int CountForeignChanges() const { return state->foreignChanges; }

    // The edit runs under no lock, and one that raises changes nothing. False when it has left the record as it was.
    bool Change(const std::function<void(Record&)>& edit) const
    {
        const std::shared_ptr<State> kept = state; // the owner may destroy the editor
        Record changed = kept->copy;
        edit(changed);
        if (changed == kept->copy)
            return false;
        kept->live.Set(changed);
        kept->copy = *kept->live; // the owner may have corrected the record
        ++kept->changes;
        return true;
    }
    bool Set(const Record& record) const
    {
        return Change([&](Record& edited) { edited = record; });
    }

    // Takes back the editor's changes, but not what others have done since it was opened.
    bool Revert() const
    {
        Follow();
        return Set(state->found);
    }

private:
    struct State {
        MLive<Record> live;
        Record copy;
        Record found;
        std::uint64_t liveRevision;
        int changes = 0;
        int foreignChanges = 0;
    };

    std::shared_ptr<State> state;
};
