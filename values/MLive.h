#pragma once

#include "values/MLiveRound.h"
#include "values/MValueSetting.h"

#include <memory>
#include <optional>

// A record that windows share with sound, hosts and documents. Windows read a copy and write through Change; they never
// learn where the record lives, or what its owner does about a change. An MLive is a handle: lambdas take it by value,
// and all its copies share one copy of the record. For the GUI thread.
//
//     const MLive<BandPoint> band = effect.GetBand(2);
//     grid.Add<MKnob>("gain", band[BandSettings::gain]);
//     band.Change([](BandPoint& edited) { edited.gain = -edited.gain; });
template <typename Record>
class MLive {
public:
    using Edit = std::function<void(Record&)>;

    // The functions through which the record's owner gives access to it.
    struct Source {
        std::function<std::uint64_t()> changeCount = {}; // without one, the record is read in every round
        std::function<void(Record& copy)> read; // leaves the copy alone when the record is gone
        std::function<void(const Edit&)> change; // locks, edits, unlocks; then tells sound and host
        std::shared_ptr<Record> defaults = {}; // set when the record's defaults differ from those of the descriptions
    };

    explicit MLive(Source source)
        : shared(std::make_shared<Shared>(Shared{ .source = std::move(source) }))
    {
    }

    // Makes a live record that is stored in the handle itself, such as a dialog's working copy.
    static MLive Local(Record first = {}, std::function<void(const Record&)> onChange = {});

    // The windows' copy of the record. References stay valid until the next Change of any record, or the next pass over
    // the windows.
    const Record& operator*() const;
    const Record* operator->() const { return &**this; }
    // Grows whenever the copy has been read anew: a key for FollowChange where records can't be compared.
    std::uint64_t GetRevision() const { return (**this, shared->revision); }

    // Runs `edit` on the original record, perhaps under a lock that the audio thread waits for: keep it short, and call
    // no window from it.
    void Change(const Edit& edit) const;
    void Set(const Record& record) const
    {
        Change([&](Record& edited) { edited = record; });
    }

    // A handle to the same record that calls `onChange` after each change made through it.
    MLive WithListener(std::function<void()> onChange) const;

    // One setting of the record, for a control.
    std::unique_ptr<MValueSetting> operator[](const MSettingOf<Record>& setting) const;

    // A piece of the record that is live as well: `band.Part(&BandPoint::dynamics)`. A function that finds the piece
    // answers null when it is gone; the part then keeps its last copy and ignores changes.
    template <typename Piece, std::same_as<Record> Whole>
    MLive<Piece> Part(Piece Whole::*member) const
    {
        return Part([member](Record& record) { return &(record.*member); });
    }
    template <typename Find, typename Piece = std::remove_pointer_t<std::invoke_result_t<Find, Record&>>>
    requires(!std::is_member_pointer_v<Find>) MLive<Piece> Part(Find find)
    const;

private:
    struct Shared {
        Source source;
        Record copy = {};
        std::uint64_t round = 0;
        std::uint64_t revision = 0;
        std::optional<std::uint64_t> changeCount = {}; // the owner's count when the copy was read
    };

    std::shared_ptr<Shared> shared;
};

template <typename Record>
MLive<Record> MLive<Record>::Local(Record first, std::function<void(const Record&)> onChange)
{
    const auto record = std::make_shared<Record>(std::move(first));
    // The count needn't grow: nobody else can change the record, and Change always has it read anew.
    return MLive({ .changeCount = [] { return std::uint64_t(0); },
        .read = [record](Record& copy) { copy = *record; },
        .change =
            [record, onChange = std::move(onChange)](const Edit& edit) {
                edit(*record);
                if (onChange)
                    onChange(*record);
            } });
}

template <typename Record>
const Record& MLive<Record>::operator*() const
{
    Shared& state = *shared;
    if (state.round == MLiveRound::Get())
        return state.copy;
    const auto count = state.source.changeCount ? std::optional(state.source.changeCount()) : std::nullopt;
    if (!count || count != state.changeCount) {
        state.source.read(state.copy);
        state.changeCount = count;
        ++state.revision;
    }
    state.round = MLiveRound::Get();
    return state.copy;
}

template <typename Record>
void MLive<Record>::Change(const Edit& edit) const
{
    // Keep the state alive: a listener to the change may read the record, or destroy the control that holds this
    // handle.
    const std::shared_ptr<Shared> kept = shared;
    kept->source.change([&](Record& record) {
        edit(record);
        kept->changeCount.reset();
        MLiveRound::Begin();
    });
    MLiveRound::NoteChange();
}

template <typename Record>
MLive<Record> MLive<Record>::WithListener(std::function<void()> onChange) const
{
    const MLive live = *this;
    return MLive({ .changeCount = [live] { return live.GetRevision(); },
        .read = [live](Record& copy) { copy = *live; },
        .change =
            [live, onChange = std::move(onChange)](const Edit& edit) {
                live.Change(edit);
                onChange();
            },
        .defaults = shared->source.defaults });
}

template <typename Record>
std::unique_ptr<MValueSetting> MLive<Record>::operator[](const MSettingOf<Record>& setting) const
{
    const MLive live = *this;
    auto value = std::make_unique<MValueSetting>(
        setting, [live, &setting] { return setting.Get(*live); },
        [live, &setting](double number) { live.Change([&](Record& record) { setting.Set(record, number); }); });
    value->formatText = [live, &setting](double number) { return setting.GetText(*live, number); };
    value->parseText = [live, &setting](const MString& typed) { return setting.Parse(*live, typed); };
    if (shared->source.defaults)
        value->defaultValue = setting.Get(*shared->source.defaults);
    return value;
}

template <typename Record>
template <typename Find, typename Piece>
requires(!std::is_member_pointer_v<Find>) MLive<Piece> MLive<Record>::Part(Find find)
const
{
    const MLive whole = *this;
    const Piece* defaults = shared->source.defaults ? find(*shared->source.defaults) : nullptr;
    return MLive<Piece>({ .changeCount = [whole] { return whole.GetRevision(); },
        .read =
            [whole, find](Piece& copy) {
                if (const Piece* piece = find(whole.shared->copy))
                    copy = *piece;
            },
        .change =
            [whole, find](const std::function<void(Piece&)>& edit) {
                whole.Change([&](Record& record) {
                    if (Piece* piece = find(record))
                        edit(*piece);
                });
            },
        .defaults = defaults != nullptr ? std::make_shared<Piece>(*defaults) : nullptr });
}
