/*
 * Stores, edits and searches texts that are either unowned 8-bit literals or lie in
 * reference-counted UTF-16 blocks. Edits in place first pass through Reserve, by way of
 * MakeWritable or of MakeRoom and Grow, which leaves the text at offset 0 of a block with a single
 * reference, so that writing cannot alter another copy. They also keep a 0 after the last
 * character. Reading goes through Read or operator[], which hide the difference between the two
 * forms.
 */
#include "core/text/MString.h"

#include "core/text/Characters.h"

#include <algorithm>
#include <bit>
#include <cstdlib>
#include <cstring>
#include <new>
#include <stdexcept>
#include <utility>

namespace {

// Copies units of equal size as they are and widens 8-bit ones. The two ranges must not overlap.
template <typename Character>
void CopyCharacters(char16_t* to, const Character* from, std::size_t count)
{
    if constexpr (sizeof(Character) == sizeof(char16_t))
        std::memcpy(to, from, count * sizeof(char16_t));
    else
        std::transform(from, from + count, to, [](Character c) { return Widen(c); });
}

} // namespace

const char MString::noText[] = "";

// Keeps the pointer without copying the characters; null gives the empty text.
MString::MString(const char* literalText) noexcept
{
    if (literalText) {
        text = literalText;
        length = static_cast<int>(std::strlen(literalText));
    }
}

MString::MString(const char16_t* characters)
    : MString(characters ? std::u16string_view(characters) : std::u16string_view())
{
}

MString::MString(std::u16string_view characters)
{
    Append(characters);
}

// The character 0 gives the empty text, not a text of length 1.
MString::MString(char16_t character)
{
    if (character)
        Append(std::u16string_view(&character, 1));
}

MString MString::FromCStringCopy(const char* characters)
{
    return characters ? FromCStringCopy(std::string_view(characters)) : MString();
}

MString MString::FromCStringCopy(std::string_view characters)
{
    MString result;
    result.Append(characters);
    return result;
}

std::u16string MString::ToU16() const
{
    std::u16string result(length, u'\0');
    Read([&](auto characters) { CopyCharacters(result.data(), characters.data(), characters.size()); });
    return result;
}

// The characters follow the header in the same piece of memory. The count starts at 1 for the
// caller, who also has to write the terminator. The memory comes from malloc because Reserve may
// pass it to realloc.
MString::Block* MString::Allocate(int characters)
{
    void* memory = std::malloc(sizeof(Block) + characters * sizeof(char16_t));
    if (!memory)
        throw std::bad_alloc();
    return new (memory) Block{ { 1 }, characters };
}

void MString::FreeBlock() noexcept
{
    std::free(GetBlock());
}

void MString::Reserve(int characters)
{
    characters = std::max(characters, length + 1);
    // The test of `place` has to come first: a literal has no block header in front of it whose
    // count could be read.
    if (place == 0 && GetBlock()->references.load(std::memory_order_acquire) == 1) {
        if (GetBlock()->capacity >= characters)
            return;
        // If this fails, the old block is still intact and the string unchanged.
        void* grown = std::realloc(static_cast<void*>(GetBlock()), sizeof(Block) + characters * sizeof(char16_t));
        if (!grown)
            throw std::bad_alloc();
        auto* block = static_cast<Block*>(grown);
        block->capacity = characters;
        text = block->Characters();
        return;
    }
    Block* block = Allocate(characters);
    // The characters are copied before Release, which may free the block they come from.
    Read([&](auto own) { CopyCharacters(block->Characters(), own.data(), own.size()); });
    block->Characters()[length] = 0;
    Release();
    text = block->Characters();
    place = 0;
}

char16_t* MString::MakeWritable()
{
    Reserve(length + 1);
    return const_cast<char16_t*>(Wide());
}

void MString::Grow(std::size_t added)
{
    // The limit keeps the sum, and its rounding up to a power of two below, within the range of an
    // int.
    if (added >= static_cast<std::size_t>(INT32_MAX / 4 - length))
        throw std::length_error("text too long");
    unsigned characters = length + static_cast<unsigned>(added) + 1;
    // Most texts never grow, and get their exact size. For the others, powers of two (header included) make repeated
    // appends cost amortised constant time.
    constexpr unsigned header = sizeof(Block) / sizeof(char16_t);
    // With a header of 8 bytes, which is 4 units, adding 5 characters to 10 needs 16 units; 16 + 4
    // rounds up to 32, so the capacity becomes 28. Adding 5 to an empty text asks for just 6.
    if (length > 0)
        characters = std::bit_ceil(characters + header) - header;
    Reserve(static_cast<int>(characters));
}

// `added` must not point into this string's own block, since MakeRoom may move or release it
// before the characters are read.
template <typename Character>
MString& MString::AppendCharacters(std::basic_string_view<Character> added)
{
    // Nothing to add leaves a literal a literal, without allocating a block.
    if (added.empty())
        return *this;
    char16_t* end = MakeRoom(added.size());
    CopyCharacters(end, added.data(), added.size());
    end[added.size()] = 0;
    length += static_cast<int>(added.size());
    return *this;
}

MString& MString::Append(std::string_view added)
{
    return AppendCharacters(added);
}

MString& MString::Append(std::u16string_view added)
{
    return AppendCharacters(added);
}

void MString::Insert(int index, const MString& inserted)
{
    // The temporary copy raises the block's count to 2, so MakeRoom moves this string to a new
    // block and the inserted characters stay as they were.
    if (this == &inserted)
        return Insert(index, MString(inserted));
    if (inserted.IsEmpty())
        return;
    index = std::clamp(index, 0, length);
    const int count = inserted.length;
    char16_t* at = MakeRoom(count) - length + index;
    // The 1 takes the terminator along: inserting at 1 in "abc" moves three units, "bc" and the 0.
    std::memmove(at + count, at, (length - index + 1) * sizeof(char16_t));
    inserted.Read([at](auto characters) { CopyCharacters(at, characters.data(), characters.size()); });
    length += count;
}

void MString::Delete(int start, int count)
{
    // Returning before MakeWritable spares a shared text or a literal a useless copy.
    if (start < 0 || start >= length || count <= 0)
        return;
    count = std::min(count, length - start);
    char16_t* characters = MakeWritable();
    std::memmove(characters + start, characters + start + count, (length - start - count + 1) * sizeof(char16_t));
    length -= count;
}

// Searches the old text while it builds the new one, so occurrences inside the replacement are not
// replaced again, and `replacement` may be this string itself. Without a match the text keeps its
// block.
int MString::ReplaceChar(char16_t character, const MString& replacement)
{
    int replaced = 0;
    MString result;
    int start = 0;
    for (int at = Find(character); at >= 0; at = Find(character, start)) {
        result += Mid(start, at - start);
        result += replacement;
        start = at + 1;
        ++replaced;
    }
    if (replaced)
        *this = result + Mid(start);
    return replaced;
}

MString MString::Mid(int start, int count) const
{
    if (start < 0 || start >= length || count <= 0)
        return {};
    count = std::min(count, length - start);
    // The whole text is returned as a copy that shares the block; a real part gets its own
    // characters.
    if (count == length)
        return *this;
    return Read([&](auto characters) {
        MString result;
        result.Append(characters.substr(start, count));
        return result;
    });
}

int MString::Find(char16_t character, int from) const
{
    for (int i = std::max(from, 0); i < length; ++i)
        if ((*this)[i] == character)
            return i;
    return -1;
}

// A `from` past the end starts at the last character, and a negative one finds nothing.
int MString::ReverseFind(char16_t character, int from) const
{
    for (int i = std::min(from, length - 1); i >= 0; --i)
        if ((*this)[i] == character)
            return i;
    return -1;
}

MString MString::ToUpper() const
{
    MString result = *this;
    // `result` still shares its characters with this string here; MakeWritable separates them
    // before they are changed.
    char16_t* characters = result.MakeWritable();
    std::transform(characters, characters + length, characters, ToUpperASCII);
    return result;
}

MString MString::ToLower() const
{
    MString result = *this;
    char16_t* characters = result.MakeWritable();
    std::transform(characters, characters + length, characters, ToLowerASCII);
    return result;
}

bool MString::operator==(const MString& other) const
{
    // Equal lengths are also what keeps std::equal below from reading past the end of `b`, as it
    // is given no end for it.
    if (length != other.length)
        return false;
    return Read([&](auto a) {
        return other.Read([&](auto b) {
            return std::equal(a.begin(), a.end(), b.begin(), [](auto x, auto y) { return Widen(x) == Widen(y); });
        });
    });
}
