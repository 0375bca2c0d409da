#include "core/text/MTextPool.h"

#include <algorithm>

namespace {

constexpr int pageSize = 500;
constexpr int longest = 100; // so that little is left unused at the end of a block

} // namespace

MString MTextPool::Add(std::u16string_view added)
{
    if (added.empty() || added.size() > longest)
        return MString(added);
    const int length = static_cast<int>(added.size());
    if (spareReferences == 0 || used + length >= pageSize) {
        LeavePage();
        page.Reserve(pageSize);
        spareReferences = pageSize / 2; // a text takes two characters at least
        page.GetBlock()->references.fetch_add(spareReferences, std::memory_order_relaxed);
    }
    char16_t* characters = page.GetBlock()->Characters() + used;
    // Not added.copy: g++ makes it an instruction that is slow for so few characters.
    std::copy(added.begin(), added.end(), characters);
    characters[length] = 0;

    MString text;
    text.text = characters;
    text.length = length;
    text.place = used;
    used += length + 1;
    --spareReferences;
    return text;
}

void MTextPool::LeavePage()
{
    if (spareReferences > 0)
        page.GetBlock()->references.fetch_sub(spareReferences, std::memory_order_acq_rel);
    page.Clear();
    spareReferences = 0;
    used = 0;
}
