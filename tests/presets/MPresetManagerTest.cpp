/*
 * Steps through presets, tracks the current one and breeds random settings, on libraries written
 * by Fill. The manager remembers the current preset by a mark with a position, and each step reads
 * the library anew, so the mark has to be matched with a file that may have changed since. Most
 * tests give a preset a value that tells which one was loaded. Random choices are seeded to make
 * the results repeatable.
 */
#include "core/SharedRandom.h"
#include "tests/presets/Support.h"

#include <climits>
#include <set>

TEST_F(Presets, AreSteppedThroughInTheOrderOfTheirPositions)
{
    EXPECT_FALSE(manager.LoadPresetByOffset(1) || manager.LoadRandomPreset());
    // The presets of a folder come before those of its subfolders, whatever their order in the
    // file: A, B, C, D and E get the positions 0 to 4.
    Fill(Folder("F1", Preset("C", "C") + Folder("F2", Preset("D", "D"))) + Preset("A", "A")
        + Folder("F3", Preset("E", "E")) + Preset("B", "B"));
    struct Case {
        int from, offset, position;
    };
    constexpr int none = MPresetMark::none;
    // Steps wrap around the five presets. From 7, one step leads to 8, which is 3 modulo 5. The
    // extreme values would overflow a plain int sum: INT_MAX is 2 modulo 5 and one more is 3,
    // while INT_MIN leaves -3, which wraps to 2.
    for (const Case c : { Case{ 0, 1, 1 }, { 1, 1, 2 }, { 2, 1, 3 }, { 3, 1, 4 }, { 4, 1, 0 }, { 0, -1, 4 },
             { none, 1, 0 }, { none, -1, 4 }, { 7, 1, 3 }, { INT_MAX, 1, 3 }, { 0, INT_MIN, 2 } }) {
        manager.current = { c.from };
        EXPECT_TRUE(manager.LoadPresetByOffset(c.offset));
        EXPECT_EQ(value, MString(char16_t('A' + c.position))) << c.from;
        EXPECT_EQ(GetCurrent(), value);
    }
    EXPECT_FALSE(manager.LoadPresetByIndex(5) || manager.LoadPresetByIndex(-1));

    // The new preset joins the root behind A and B, so it gets position 2, and E moves from 4 to
    // 5.
    Instance().Add("New", "new");
    manager.LoadPresetByIndex(2);
    EXPECT_EQ(value, "new") << "a step sees what others have stored";
    // Of six presets, 41 modulo 6 is 5, the position of E.
    SharedRandom::Seed(1); // draws 41
    manager.LoadRandomPreset();
    EXPECT_EQ(GetCurrent(), "E");
}

TEST_F(Presets, StayTheCurrentOneWhateverHappensToTheOthers)
{
    const auto deleteAt = [&](int position) { return [&, position] { library.Delete(GetPreset(position)); }; };
    struct Case {
        const char* why;
        const char* names;
        int loaded;
        std::function<void()> change;
        const char* current;
        const char* next;
    };
    // When the current preset has gone, a step forward loads whatever now stands at its old
    // position, not the one behind that. In "OVBD" without B, that is D at 2; without D, position
    // 3 is past the end and wraps to O.
    for (const Case& c : {
             Case{ "it moves up", "OVBD", 2, deleteAt(0), "B", "D" },
             Case{ "it stays", "OVBD", 2, deleteAt(3), "B", "O" },
             Case{ "it has gone", "OVBD", 2, deleteAt(2), "none", "D" },
             Case{ "the last has gone", "OVBD", 3, deleteAt(3), "none", "O" },
             Case{ "another takes its name", "OVBD", 2, [&] { library.Delete(GetPreset(2)), Add("B", "new"); }, "none",
                 "D" },
             Case{ "the second of two equal ones", "ABCAD", 3, deleteAt(4), "A", "A" },
             Case{ "either of two equal ones", "ABCAD", 3, deleteAt(1), "none", "D" },
         }) {
        std::string all;
        // Every letter becomes a preset with that letter as both name and value.
        for (const char* name = c.names; *name; ++name)
            all += Preset({ *name }, { *name });
        Fill(all);
        manager.LoadPresetByIndex(c.loaded);
        c.change();
        EXPECT_EQ(GetCurrent(), c.current) << c.why;
        manager.LoadPresetByOffset(1);
        EXPECT_EQ(value, c.next) << c.why;
    }
}

TEST_F(Presets, ThatAreDamagedLoadNothing)
{
    const auto packed
        = [](const std::string& digits) { return R"(<preset name="" compressed="1">)" + digits + "</preset>"; };
    // Only the first can be loaded. Three don't unpack to settings, and the last is readable but
    // lacks the setting of this kind.
    Fill(packed("3c782076616c75653d2231222f3e") + packed("78DA 01") + packed("78DA01") + packed("")
        + R"(<preset name="" other="kind"/>)");
    EXPECT_TRUE(manager.LoadPresetByIndex(0)) << "plain XML, in small letters";
    // Each failed step still moves the mark, from 1 to 4, so the fifth step below wraps to
    // position 0. If the mark stayed, the user would be stuck before the first damaged preset.
    for (int index = 1; index < 5; ++index)
        EXPECT_FALSE(commands.LoadPresetByOffset(1)) << index;
    EXPECT_GT(user.error.FindNoCase("Unnamed preset"), 0);
    // The failed loads have left the settings as they were.
    EXPECT_EQ(value, "1");
    EXPECT_TRUE(commands.LoadPresetByOffset(1)) << "steps lead past them";
    EXPECT_EQ(MPresetMark(manager.current).position, 0);
    EXPECT_EQ(GetPreset(0).GetName(), "Unnamed preset");
    EXPECT_TRUE(commands.Delete(GetPreset(1))) << "the user can get rid of them";
}

TEST_F(Presets, AreBredFromTheFoldersThatAreMeantForIt)
{
    const auto many = [](int count, const char* value) {
        std::string presets;
        while (count-- > 0)
            presets += Preset("x", value);
        return presets;
    };
    const std::string single = Folder("randomizer", many(4, "s")), multi = Folder("Randomizer Multi", many(6, "m"));
    struct Case {
        std::string library;
        std::set<std::u16string> results; // the variety, and the value
    };
    // A single preset can't be bred, which gives 0. Without a special folder all presets take
    // part, those in subfolders too. Otherwise only the special folders count: 4 presets in the
    // single one give 4, 6 in the multi one give 36. An empty special folder gives 0 and doesn't
    // fall back on the others.
    for (const Case& c : {
             Case{ many(1, "a"), { u"0" } },
             Case{ many(1, "a") + Folder("F", many(1, "b")), { u"2a", u"2b" } },
             Case{ many(3, "a") + single, { u"4s" } },
             Case{ many(3, "a") + multi, { u"36m" } },
             Case{ many(3, "a") + single + multi, { u"4s", u"36m" } },
             Case{ many(3, "a") + Folder("Randomizer"), { u"0" } },
         }) {
        Fill(c.library);
        SharedRandom::Seed(0);
        std::set<std::u16string> results;
        for (int i = 0; i < 20; ++i) {
            // Cleared so that a round that loads nothing yields a bare "0" instead of the value of
            // the round before.
            value = "";
            const int variety = manager.GenerateRandomSettingsSmart();
            results.insert((MString::FromInt64(variety) + value).ToU16());
        }
        // Sets are compared, so where two results are possible, both have to turn up within the 20
        // rounds.
        EXPECT_EQ(results, c.results) << c.library;
    }
}
