#pragma once

#include <atomic>
#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>
#include <utility>

class MCharFilter;
class MData;
class MStringList;

// The one text type of the system, copied, passed and returned as a value.
//
// It is either an unowned 8-bit literal, which costs nothing, or a shared block of UTF-16 units that is copied before
// the first write while others share it (MTextPool puts many short texts into one). Copies may be held and released by
// different threads; one MString value is not protected against being changed while another thread reads it.
class MString {
public:
    MString() noexcept = default;
    // Refers to a 7-bit literal that outlives every copy of the string. Texts in buffers go through FromCStringCopy.
    MString(const char* literal) noexcept;
    MString(char* buffer) = delete;
    MString(const char16_t* text);
    explicit MString(std::u16string_view text);
    explicit MString(char16_t character);
    MString(const MString& other) noexcept
        : text(other.text)
        , length(other.length)
        , place(other.place)
    {
        if (!IsLiteral())
            GetBlock()->references.fetch_add(1, std::memory_order_relaxed);
    }
    MString(MString&& other) noexcept
        : text(std::exchange(other.text, noText))
        , length(std::exchange(other.length, 0))
        , place(std::exchange(other.place, noBlock))
    {
    }
    MString& operator=(const MString& other) noexcept { return *this = MString(other); }
    MString& operator=(MString&& other) noexcept
    {
        std::swap(text, other.text);
        std::swap(length, other.length);
        std::swap(place, other.place);
        return *this;
    }
    ~MString() { Release(); }

    static MString FromCStringCopy(const char* text);
    static MString FromCStringCopy(std::string_view text);

    int Length() const { return length; }
    bool IsEmpty() const { return length == 0; }
    char16_t operator[](int index) const
    {
        return IsLiteral() ? static_cast<unsigned char>(Narrow()[index]) : Wide()[index];
    }
    void Clear() { *this = MString(); }

    // Calls body with a std::string_view or a std::u16string_view of the characters, whichever form the text has.
    template <typename Body>
    decltype(auto) Read(Body&& body) const
    {
        return IsLiteral() ? body(std::string_view(Narrow(), length)) : body(std::u16string_view(Wide(), length));
    }
    std::u16string ToU16() const;

    // Writing. Reserve makes the text a private block with room for `characters` units, the terminator included.
    void Reserve(int characters);
    // Copies the text if it is shared, and returns its characters for changing in place.
    char16_t* MakeWritable();
    MString& operator+=(const char* text) { return Append(std::string_view(text)); }
    MString& operator+=(const MString& added)
    {
        if (IsEmpty())
            return *this = added;
        if (added.IsLiteral())
            return Append(std::string_view(added.Narrow(), added.length));
        // `added` may be this string, so its characters are read only after MakeRoom, which may move them.
        const int count = added.length;
        char16_t* end = MakeRoom(count);
        std::memcpy(end, added.text, count * sizeof(char16_t));
        end[count] = 0;
        length += count;
        return *this;
    }
    MString& operator+=(char16_t character)
    {
        char16_t* end = MakeRoom(1);
        end[0] = character;
        end[1] = 0;
        ++length;
        return *this;
    }
    MString& Append(std::string_view text);
    MString& Append(std::u16string_view text);
    void Insert(int index, const MString& text);
    void Delete(int start, int count);
    int ReplaceChar(char16_t character, const MString& replacement);
    friend MString operator+(MString left, const MString& right) { return std::move(left += right); }

    // Substrings and exact search.
    MString Mid(int start, int count = INT32_MAX) const;
    int Find(char16_t character, int from = 0) const;
    int ReverseFind(char16_t character, int from = INT32_MAX) const;
    MString ToUpper() const;
    MString ToLower() const;

    // Comparison (MStringCompare.cpp). == is exact; the others fold accented letters to their base letters, and
    // CompareNoCase ASCII case as well. The result is negative, 0 or positive, as with strcmp.
    bool operator==(const MString& other) const;
    static int CompareNoAccent(const MString& a, const MString& b, int count = INT32_MAX);
    static int CompareNoCase(const MString& a, const MString& b, int count = INT32_MAX);
    static int CompareNoCase(const MString& a, int startA, const MString& b, int startB, int count);
    bool EqualsNoCase(const MString& other) const
    {
        return (text == other.text && length == other.length) || CompareNoCase(*this, other) == 0;
    }

    // Search, split and trim (MStringUtilities.cpp). FindNoCase folds ASCII case only.
    int FindNoCase(const MString& needle, int start = 0) const;
    int ReplaceAll(const MString& text, const MString& replacement);
    void Split(char16_t separator, MStringList& pieces) const;
    void SplitByString(const MString& separator, MStringList& pieces) const;
    void Trim();
    void TrimLeft();
    void Filter(const MCharFilter& filter);

    // Numbers (MStringNumbers.cpp), always with the decimal point, whatever the host's locale.
    // Below 10, precision counts decimals; from 10 on, significant digits without trailing zeros.
    static MString FromInt64(std::int64_t value, int radix = 10, int width = 0, char fill = ' ');
    static MString FromUInt64(std::uint64_t value, int radix = 10, int width = 0, char fill = ' ');
    static MString FromFloat64(double value, int precision = 4);
    std::int64_t ToInteger(int radix = 10, int* used = nullptr) const;
    double ToDouble(double withoutNumber = 0) const; // parses the number at the start of the text

    // Bytes (MStringData.cpp). The narrow and UTF-16 forms may refer to this string's own characters: such data are
    // valid only while the string exists unchanged.
    MData GetNarrowData(bool terminated = false) const;
    MData GetUTF16Data(bool terminated = false) const;
    MData ToUTF8Data(bool terminated = false) const;

private:
    friend class MTextPool;

    struct Block {
        std::atomic<std::uint32_t> references;
        int capacity; // in characters, the terminator included
        char16_t* Characters() { return reinterpret_cast<char16_t*>(this + 1); }
    };

    const char* Narrow() const { return static_cast<const char*>(text); }
    const char16_t* Wide() const { return static_cast<const char16_t*>(text); }
    bool IsLiteral() const { return place == noBlock; }
    Block* GetBlock() const { return reinterpret_cast<Block*>(const_cast<char16_t*>(Wide() - place)) - 1; }
    void Release() noexcept
    {
        // The sole owner of a block can skip the atomic decrement: no other thread can get a reference to it any more.
        if (!IsLiteral()
            && (GetBlock()->references.load(std::memory_order_acquire) == 1
                || GetBlock()->references.fetch_sub(1, std::memory_order_acq_rel) == 1))
            FreeBlock();
    }
    void FreeBlock() noexcept;
    // Makes the block private and large enough for `added` more characters and a terminator; returns the text's end.
    char16_t* MakeRoom(std::size_t added)
    {
        if (place != 0 || GetBlock()->capacity - length <= static_cast<std::ptrdiff_t>(added)
            || GetBlock()->references.load(std::memory_order_acquire) != 1)
            Grow(added);
        return const_cast<char16_t*>(Wide()) + length;
    }
    void Grow(std::size_t added);
    static Block* Allocate(int characters);
    template <typename Character>
    MString& AppendCharacters(std::basic_string_view<Character> added);

    static constexpr int noBlock = -1;
    static const char noText[]; // declared without a size, or g++ warns about the block header before ""

    const void* text = noText;
    int length = 0;
    // The text's offset in its block; noBlock for a literal. Only a text at offset 0 may be changed in place: in a
    // pooled block, other texts follow it.
    int place = noBlock;
};
