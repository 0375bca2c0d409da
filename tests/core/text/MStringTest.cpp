/*
 * Checks the text class: sharing and changing, cutting, comparing, searching, splitting, and
 * conversion to and from numbers and bytes. Positions out of range are tried throughout, as the
 * methods answer them with a clipped or empty result instead of failing. The pool, the character
 * filters and two helpers for names are checked along with it. Many checks are tables of cases
 * whose expected values were chosen at the edges.
 */
#include "core/text/MString.h"

#include "core/MData.h"
#include "core/text/JoinWithDash.h"
#include "core/text/MCharFilter.h"
#include "core/text/MStringList.h"
#include "core/text/MTextPool.h"
#include "core/text/WordMatchScore.h"
#include "tests/support/PrintText.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(MString, CopiesKeepTheirTextWhenOneIsChanged)
{
    MString first = "Band";
    first += " 1";
    MString second = first;
    second += " gain";
    second.Delete(0, 5);
    // A position past the end appends.
    second.Insert(100, "!");
    EXPECT_EQ(first, "Band 1");
    EXPECT_EQ(second, "1 gain!");

    second += second;
    EXPECT_EQ(second, "1 gain!1 gain!");
    // Text and argument are the same object, so its characters have to be read before they move.
    // After the first 1 comes the whole old text, then the old rest.
    second.Insert(1, second);
    EXPECT_EQ(second, "11 gain!1 gain! gain!1 gain!");
}

TEST(MTextPool, MakesTextsThatLiveAndChangeOnTheirOwn)
{
    std::vector<MString> texts;
    {
        MTextPool pool;
        // Lengths run from 0 to 119, so empty texts and many sizes share the pool. It is destroyed
        // before the texts are used, which have to keep their memory alive.
        for (int i = 0; i < 1000; ++i)
            texts.push_back(pool.Add(std::u16string(i % 120, u'a' + i % 26)));
    }
    // Appends to every third text and then removes its old characters, leaving just "more". Its
    // neighbours in the pool must stay as they were.
    for (int i = 0; i < 1000; i += 3) {
        texts[i] += "more";
        texts[i].Delete(0, i % 120);
    }
    for (int i = 0; i < 1000; ++i)
        EXPECT_EQ(texts[i], i % 3 == 0 ? MString("more") : MString(std::u16string(i % 120, u'a' + i % 26))) << i;

    // A text at the start of a block has others behind it.
    MTextPool pool;
    MString first = pool.Add(u"first");
    const MString second = pool.Add(u"second");
    first += " and longer";
    EXPECT_EQ(second, "second");
    // Six characters and the closing zero, two bytes each.
    EXPECT_EQ(second.GetUTF16Data(true).Size(), 14);
}

TEST(MString, TakesPartsAtAnyBounds)
{
    const MString text = "banana";
    EXPECT_EQ(text.Mid(2), "nana");
    EXPECT_EQ(text.Mid(4, 100), "na");
    // A negative start gives nothing; it is not clipped to 0.
    EXPECT_EQ(text.Mid(-1, 5), "");
    EXPECT_EQ(text.Mid(6, 5), "");
    // A start past the end searches from the last character, at 5. From 0 only the b is looked at.
    EXPECT_EQ(text.ReverseFind(u'a', 100), 5);
    EXPECT_EQ(text.ReverseFind(u'a', 0), -1);
    EXPECT_EQ(MString(static_cast<const char*>(nullptr)), "");

    MString cut = text;
    cut.Delete(-1, 3);
    cut.Delete(2, 100);
    EXPECT_EQ(cut, "ba");
    EXPECT_EQ(cut.ReplaceChar(u'a', "aa"), 1) << "a replacement is not replaced again";
    EXPECT_EQ(cut, "baa");
}

TEST(MString, ComparesWithoutAccentsAndCase)
{
    struct Case {
        MString a;
        MString b;
        int noCase;
        int noAccent;
    };
    // The result is the difference of the first two characters that differ, with accents removed:
    // É against e gives 'E' - 'e' = -32 when case counts. A text that has ended counts as 0, so
    // "abc" against "ab" gives 'c'. Æ is neither split into two letters nor put into lower case.
    for (const Case& c : {
             Case{ u"Émile", "emile", 0, -32 },
             Case{ u"Ångström", "angstrom", 0, -32 },
             Case{ u"\u01D5\u1F00\u0439", u"U\u03B1\u0438", 0, 0 },
             Case{ "abc", "ab", 'c', 'c' },
             Case{ "", u"é", -'e', -'e' },
             Case{ u"Æ", "AE", 0xC6 - 'a', 0xC6 - 'A' },
         }) {
        EXPECT_EQ(MString::CompareNoCase(c.a, c.b), c.noCase) << testing::PrintToString(c.a);
        EXPECT_EQ(MString::CompareNoAccent(c.a, c.b), c.noAccent) << testing::PrintToString(c.a);
    }
    // Both starts are 1 and the last number is the length compared: b equals B, and the second
    // character gives 'c' - 'd' = -1.
    EXPECT_EQ(MString::CompareNoCase("abc", 1, "xBd", 1, 1), 0);
    EXPECT_EQ(MString::CompareNoCase("abc", 1, "xBd", 1, 2), -1);
    EXPECT_EQ(MString::CompareNoCase("a", 0, "b", 0, 0), 0);
}

TEST(MString, SearchesAndReplacesWithoutCase)
{
    EXPECT_EQ(MString("Hello").FindNoCase("LO"), 3);
    EXPECT_EQ(MString("Hello").FindNoCase("LO", 4), -1);
    EXPECT_EQ(MString("Hello").FindNoCase(""), -1);
    EXPECT_EQ(MString("Hello").FindNoCase("o", 6), -1);
    MString text = "bAnana";
    // The capital A is replaced too, and the search goes on behind each replacement, or it would
    // never end.
    EXPECT_EQ(text.ReplaceAll("a", "aa"), 3);
    EXPECT_EQ(text, "baanaanaa");
}

TEST(MString, SplitsTrimsAndFilters)
{
    // The type of the separator picks the method: a char16_t goes to Split, a string to
    // SplitByString.
    const auto split = [](const MString& text, auto separator) {
        MStringList pieces;
        if constexpr (std::is_same_v<decltype(separator), char16_t>)
            text.Split(separator, pieces);
        else
            text.SplitByString(separator, pieces);
        return pieces;
    };
    EXPECT_THAT(split("a;b", u';'), ElementsAre("a", "b"));
    // One separator at the start and one at the end give no empty piece, but two in a row inside
    // the text do.
    EXPECT_THAT(split(";a;;b;", u';'), ElementsAre("a", "", "b"));
    EXPECT_THAT(split(";;", u';'), ElementsAre());
    EXPECT_THAT(split(", a, b, ", ", "), ElementsAre("", "a", "b")) << "a text at the start does give an empty piece";

    MString blanks = " \tx y \n";
    blanks.Trim();
    EXPECT_EQ(blanks, "x y");
    blanks = "   ";
    blanks.Trim();
    EXPECT_EQ(blanks, "");

    MString name = u"A-1 é.";
    name.Filter(MCharFilter::AlphaFilter);
    EXPECT_EQ(name, "A-1 .");
    // Works on what the first filter left: from "A-1 ." the letter and the blank go.
    name.Filter(MCharFilter::FloatFilter);
    EXPECT_EQ(name, "-1.");
}

TEST(MString, WritesAndReadsIntegers)
{
    EXPECT_EQ(MString::FromInt64(-5, 10, 3, '0'), "-005") << "the width does not count the sign";
    EXPECT_EQ(MString::FromInt64(255, 16, 4, '0'), "00FF");
    EXPECT_EQ(MString::FromInt64(0), "0");
    // The positive counterpart of this number does not fit into 64 signed bits, so negating it
    // first would overflow.
    EXPECT_EQ(MString::FromInt64(INT64_MIN), "-9223372036854775808");
    EXPECT_EQ(MString::FromUInt64(UINT64_MAX), "18446744073709551615");

    struct Case {
        const char* text;
        int radix;
        std::int64_t value;
        int used;
    };
    // The last number is how many characters were read. A lone sign counts as read, but a blank at
    // the start stops the reading at once. 18446744073709551615 is 2^64 - 1 and wraps to -1.
    for (const Case& c : { Case{ "12ab", 10, 12, 2 }, Case{ "12ab", 16, 0x12AB, 4 }, Case{ "1G", 16, 1, 1 },
             Case{ "-", 10, 0, 1 }, Case{ " 5", 10, 0, 0 }, Case{ "-9223372036854775808", 10, INT64_MIN, 20 },
             Case{ "18446744073709551615", 10, -1, 20 } }) {
        int used = -1;
        EXPECT_EQ(MString(c.text).ToInteger(c.radix, &used), c.value) << c.text;
        EXPECT_EQ(used, c.used) << c.text;
    }
}

TEST(MString, WritesAndReadsFloats)
{
    EXPECT_EQ(MString::FromFloat64(2.5), "2.5000");
    EXPECT_EQ(MString::FromFloat64(-0.5, 1), "-0.5");
    EXPECT_EQ(MString::FromFloat64(1 / 3.0, 12), "0.333333333333");
    EXPECT_EQ(MString::FromFloat64(0.25, 12), "0.25");
    // One sign, 309 digits, the point and 9 decimals make 320 characters, which a small fixed
    // buffer would not hold.
    EXPECT_EQ(MString::FromFloat64(-1.7976931348623157e308, 9).Length(), 320);

    struct Case {
        const char* text;
        double value;
    };
    // Unlike ToInteger, this skips blanks at the start. Reading ends at the first character that
    // does not fit, so "1e" and "1,5" give 1. Too large a number becomes the largest finite one,
    // never infinity.
    for (const Case& c : { Case{ " \t+1.5e2dB", 150 }, Case{ "-.5", -0.5 }, Case{ "", 0 }, Case{ "+-5", 0 },
             Case{ "0x10", 0 }, Case{ "inf", 0 }, Case{ "-nan", 0 }, Case{ "1e", 1 }, Case{ "1,5", 1 },
             Case{ "1e-999", 0 }, Case{ "-1e999", -1.7976931348623157e308 } }) {
        EXPECT_EQ(MString(c.text).ToDouble(), c.value) << c.text;
        EXPECT_EQ(MString::FromCStringCopy(c.text).ToDouble(), c.value) << c.text;
    }
    // The argument is returned when the text does not start with a number.
    for (const char* text : { "", " ", "-", "-.", "+-5", "inf", "dB 3" })
        EXPECT_EQ(MString(text).ToDouble(7), 7) << text;
}

TEST(MString, GivesItsBytes)
{
    // Built with the size, so that closing zeros are compared too.
    const auto bytes
        = [](const MData& data) { return std::string(reinterpret_cast<const char*>(data.Bytes()), data.Size()); };
    const MString text = u"é\U0001F600";
    EXPECT_EQ(bytes(text.ToUTF8Data()), "\xC3\xA9\xF0\x9F\x98\x80");
    EXPECT_EQ(bytes(MString(u"É1").GetNarrowData(true)), std::string("E1\0", 3));
    EXPECT_EQ(bytes(MString("A").GetUTF16Data(true)), std::string("A\0\0\0", 4));
    EXPECT_EQ(bytes(MString(u"\u4E2D").GetUTF16Data()), "\x2D\x4E");
}

TEST(Names, AreJoinedAndMatchedByWords)
{
    EXPECT_EQ(JoinWithDash("Band 1", "Gain"), "Band 1 - Gain");
    EXPECT_EQ(JoinWithDash("", "Gain"), "Gain");
    EXPECT_EQ(WordMatchScore("Band 1 Gain", "Gain"), INT32_MAX);
    EXPECT_EQ(WordMatchScore("Band 1 Gain", "Band 1 Q"), 1) << "a number belongs to the word before it";
    // Two shared words in the same places score 5, while the same two in other places below score
    // only 2.
    EXPECT_EQ(WordMatchScore("Band 1 Gain Left", "Band 1 Gain Right"), 5);
    EXPECT_EQ(WordMatchScore("Band 1 Gain Left", "Right Gain Band 1"), 2);
}
