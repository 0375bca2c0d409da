/*
 * Splits both names into cleaned words and compares these in two ways: first by counting the words
 * of one name that occur anywhere in the other, then, if that doesn't cover the shorter name, by
 * adding up runs of equal words in the same order.
 */
#include "core/text/WordMatchScore.h"

#include "core/text/Characters.h"
#include "core/text/MCharFilter.h"
#include "core/text/MStringList.h"

namespace {

bool IsNumber(const MString& word)
{
    for (int i = 0; i < word.Length(); ++i)
        if (!IsDigit(word[i]))
            return false;
    return true;
}

// Letters and digits only; a number belongs to the word before it ("Band 1" is one word).
MStringList GetNameWords(const MString& name)
{
    MStringList pieces;
    name.Split(u' ', pieces);
    MStringList words;
    for (MString& piece : pieces) {
        piece.Filter(MCharFilter::AlphaStrictFilter);
        if (piece.IsEmpty())
            continue;
        if (IsNumber(piece) && !words.IsEmpty())
            words.Last() += " " + piece;
        else
            words.Add(piece);
    }
    return words;
}

int CountSharedWords(const MStringList& a, const MStringList& b)
{
    return static_cast<int>(std::count_if(a.begin(), a.end(), [&](const MString& word) {
        return std::any_of(
            b.begin(), b.end(), [&](const MString& other) { return MString::CompareNoAccent(word, other) == 0; });
    }));
}

} // namespace

int WordMatchScore(const MString& nameA, const MString& nameB)
{
    const MStringList a = GetNameWords(nameA);
    const MStringList b = GetNameWords(nameB);
    // A name without any words makes the minimum 0, so it matches everything.
    if (CountSharedWords(a, b) >= std::min(a.Count(), b.Count()))
        return INT32_MAX;

    int score = 0;
    for (int i = 0; i < a.Count(); ++i) {
        // Each word of `a` starts its own search, so the tails of a run count again: "Low Cut
        // Filter X" and "Low Cut Filter Y" score 9 + 4 + 1 = 14.
        for (int j = 0; j < b.Count();) {
            int run = 0;
            while (i + run < a.Count() && j + run < b.Count() && a[i + run].EqualsNoCase(b[j + run]))
                ++run;
            score += run * run;
            j += std::max(run, 1);
        }
    }
    return score;
}
