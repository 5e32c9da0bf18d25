/*
 * Holds a copyability test that looks inside containers, a map that remembers insertion order, and
 * an array of fixed lengths. The map keeps its entries in a vector and a hash table from key to
 * position; every change must keep the two in step. The array stores all dimensions in one flat
 * vector and works out the position from the indexes. Neither checks positions or indexes, so
 * callers must stay in range.
 */
#pragma once
#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// Whether a value can really be copied: the standard containers claim it whatever they hold.
template <class T>
struct IsCopyable : std::bool_constant<std::is_copy_constructible_v<T> && std::is_copy_assignable_v<T>> {};
// The key of a standard map entry is const and so not assignable; without dropping the const, each
// such map would count as not copyable.
template <class A, class B>
struct IsCopyable<std::pair<A, B>>
    : std::bool_constant<IsCopyable<std::remove_const_t<A>>::value && IsCopyable<B>::value> {};
// Asks the elements too: a vector of unique_ptr claims a copy constructor, yet its elements have
// none. The second condition stops endless recursion for a type that names itself as its
// value_type.
template <class T>
requires(requires { typename T::value_type; } && !std::is_same_v<typename T::value_type, T>) struct IsCopyable<T>
    : std::bool_constant<std::is_copy_constructible_v<T> && IsCopyable<typename T::value_type>::value> {
};

/// A map that keeps the order of insertion.
template <class K, class V>
class Map {
public:
    using Entry = std::pair<K, V>;
    using value_type = Entry;

    Map() = default;
    // A repeated key keeps its first place and takes the last value: a=1, b=2, a=3 gives a=3, b=2.
    Map(std::initializer_list<Entry> list) {
        for (const Entry& entry : list) (*this)[entry.first] = entry.second;
    }

    // An absent key is added at the end with a default value; use Find to look without adding. The
    // reference holds until the next insertion or removal, since either can move the entries.
    V& operator[](const K& key) {
        const auto [place, isNew] = places.try_emplace(key, entries.size());
        if (isNew) entries.emplace_back(key, V());
        return entries[place->second].second;
    }
    /// Null when absent.
    V* Find(const K& key) {
        const auto place = places.find(key);
        return place == places.end() ? nullptr : &entries[place->second].second;
    }
    const V* Find(const K& key) const { return const_cast<Map*>(this)->Find(key); }
    bool Contains(const K& key) const { return places.contains(key); }
    /// False when it was absent; the others keep their order.
    bool Remove(const K& key) {
        const auto place = places.find(key);
        if (place == places.end()) return false;
        const size_t index = place->second;
        places.erase(place);
        entries.erase(entries.begin() + index);
        // Everything behind the gap moved down by one: with b removed from a, b, c, d, c goes from
        // 2 to 1 and d from 3 to 2. This visits all keys, so removal takes time in proportion to
        // the size.
        for (auto& [other, at] : places)
            if (at > index) --at;
        return true;
    }
    void Clear() {
        entries.clear();
        places.clear();
    }

    size_t Count() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    /// By order of insertion. Keys must stay as they are.
    Entry& At(size_t index) { return entries[index]; }
    const Entry& At(size_t index) const { return entries[index]; }
    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    /// The same keys with the same values, in any order.
    bool operator==(const Map& other) const {
        // Keys are unique, so equal counts and finding each entry in the other map are enough; no
        // second pass is needed.
        return Count() == other.Count() && std::ranges::all_of(entries, [&](const Entry& entry) {
                   const V* found = other.Find(entry.first);
                   return found && *found == entry.second;
               });
    }

private:
    std::vector<Entry> entries;
    std::unordered_map<K, size_t> places;
};

/// An array of one or more dimensions whose lengths are fixed when it is made.
template <class T, size_t rank = 1>
class Array {
public:
    Array() = default;
    template <class... Lengths>
    requires(sizeof...(Lengths) == rank) explicit Array(Lengths... given) : lengths{size_t(given)...} {
        size_t count = 1;
        for (size_t length : lengths) count *= length;
        items.resize(count);
    }
    explicit Array(const std::array<size_t, rank>& given) : lengths(given) {
        size_t count = 1;
        for (size_t length : lengths) count *= length;
        items.resize(count);
    }

    template <class... Indexes>
    requires(sizeof...(Indexes) == rank) T& operator()(Indexes... indexes) {
        return items[Place({size_t(indexes)...})];
    }
    // Counts through the flat storage, whatever the rank; with lengths 3 and 4, index 9 is the
    // item at (2, 1).
    T& operator[](size_t index) { return items[index]; }
    const T& operator[](size_t index) const { return items[index]; }

    size_t Length(size_t dimension = 0) const { return lengths[dimension]; }
    const std::array<size_t, rank>& Lengths() const { return lengths; }
    size_t Count() const { return items.size(); }
    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    bool operator==(const Array&) const = default;

private:
    size_t Place(const std::array<size_t, rank>& indexes) const {
        size_t place = 0;
        // With lengths 3 and 4, (2, 1) gives 2, then 2 * 4 + 1 = 9. Each index must be below its
        // own length: (0, 5) would give 5, the place of (1, 1).
        for (size_t i = 0; i < rank; ++i) place = place * lengths[i] + indexes[i];
        return place;
    }

    std::array<size_t, rank> lengths{};
    std::vector<T> items;  // last dimension runs fastest
};

}  // namespace engine
