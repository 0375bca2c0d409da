#pragma once

#include "core/MException.h"
#include "core/MoveItem.h"

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

// The growable list of the whole system. Counts and indices are int; a bad index raises "Index out of range.".
// A list that owns its items holds std::unique_ptr (MOwnedList) and deletes them in index order.
// Lists have no lock: one that threads share is guarded by its owner's lock.
template <typename T>
class MList {
public:
    using value_type = T;
    using iterator = typename std::vector<T>::iterator;
    using const_iterator = typename std::vector<T>::const_iterator;

    MList() = default;
    MList(std::initializer_list<T> items)
        : items(items)
    {
    }
    template <typename Iterator>
    MList(Iterator first, Iterator last)
        : items(first, last)
    {
    }

    int Count() const { return static_cast<int>(items.size()); }
    bool IsEmpty() const { return items.empty(); }
    T& operator[](int index) { return items[Checked(index)]; }
    const T& operator[](int index) const { return items[Checked(index)]; }
    T& Last() { return (*this)[Count() - 1]; }
    const T& Last() const { return (*this)[Count() - 1]; }

    // Returns the new item, which stays in place until the list next changes.
    T& Add(T item) { return items.emplace_back(std::move(item)); }
    // An index outside the list inserts at its nearer end.
    T& Insert(int index, T item)
    {
        return *items.insert(items.begin() + std::clamp(index, 0, Count()), std::move(item));
    }
    void Delete(int index) { items.erase(items.begin() + Checked(index)); }
    // Takes the item out of the list and hands it over.
    T Take(int index)
    {
        T item = std::move((*this)[index]);
        Delete(index);
        return item;
    }
    void Clear()
    {
        // Items that look at the list while they are destroyed find it empty.
        std::vector<T> old;
        old.swap(items);
    }
    void Reserve(int count) { items.reserve(count); }
    void Resize(int count) { items.resize(count); }

    // Moves one item to another place; the items between shift by one. Both indices are clamped.
    void Move(int from, int to) { MoveItem(items, from, to); }
    // Takes over all items of another list and leaves that one empty.
    void Move(MList& source)
    {
        if (this != &source)
            items = std::exchange(source.items, {});
    }

    template <typename Value>
    int IndexOf(const Value& value) const
    {
        const auto found = std::find(items.begin(), items.end(), value);
        return found == items.end() ? -1 : static_cast<int>(found - items.begin());
    }

    T* Data() { return items.data(); }
    const T* Data() const { return items.data(); }
    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    bool operator==(const MList&) const = default;

private:
    std::size_t Checked(int index) const
    {
        if (index < 0 || index >= Count())
            throw MException("Index out of range.");
        return static_cast<std::size_t>(index);
    }

    std::vector<T> items;
};

template <typename T>
using MOwnedList = MList<std::unique_ptr<T>>;
