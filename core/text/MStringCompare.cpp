/*
 * Compares texts by folded characters, for the orders without accents and without case. The public
 * methods choose a folding function, and nested Read calls pick the Compare for the 8-bit or
 * 16-bit form of each side, so no text is converted or copied first.
 */
#include "core/text/BaseLetter.h"
#include "core/text/Characters.h"
#include "core/text/MString.h"

#include <algorithm>

namespace {

int FoldAccent(char16_t c)
{
    return GetBaseLetter(c);
}

// Taking the base letter first lets an accented capital end up as a plain small letter.
int FoldCase(char16_t c)
{
    return ToLowerASCII(GetBaseLetter(c));
}

// The difference of the first folded characters that differ. A text that ends early goes on with a 0.
template <int Fold(char16_t), typename A, typename B>
int Compare(std::basic_string_view<A> a, std::basic_string_view<B> b, int count)
{
    // A negative count acts as 0, and then any two texts compare equal.
    const std::size_t limit = std::max(count, 0);
    const std::size_t common = std::min({ a.size(), b.size(), limit });
    for (std::size_t i = 0; i < common; ++i) {
        const char16_t fromA = Widen(a[i]);
        const char16_t fromB = Widen(b[i]);
        // Equal characters fold equally, so the folding is skipped for them.
        if (fromA != fromB)
            if (const int difference = Fold(fromA) - Fold(fromB))
                return difference;
    }
    if (common == limit)
        return 0;
    // At most one text has characters left here. "ab" against "abc" gives 0 - 99, so the shorter
    // text comes first.
    return (common < a.size() ? Fold(Widen(a[common])) : 0) - (common < b.size() ? Fold(Widen(b[common])) : 0);
}

template <int Fold(char16_t)>
int Compare(const MString& a, const MString& b, int count)
{
    return a.Read([&](auto charactersA) {
        return b.Read([&](auto charactersB) { return Compare<Fold>(charactersA, charactersB, count); });
    });
}

} // namespace

int MString::CompareNoAccent(const MString& a, const MString& b, int count)
{
    return Compare<FoldAccent>(a, b, count);
}

int MString::CompareNoCase(const MString& a, const MString& b, int count)
{
    return Compare<FoldCase>(a, b, count);
}

int MString::CompareNoCase(const MString& a, int startA, const MString& b, int startB, int count)
{
    // Clamping the start keeps substr from throwing; a start past the end leaves an empty text.
    const auto from = [](auto characters, int start) {
        return characters.substr(std::clamp(start, 0, static_cast<int>(characters.size())));
    };
    return a.Read([&](auto charactersA) {
        return b.Read([&](auto charactersB) {
            return Compare<FoldCase>(from(charactersA, startA), from(charactersB, startB), count);
        });
    });
}
