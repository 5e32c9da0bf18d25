#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Quorvane {

/// Shared objects by name in order of insertion. The few that most trees have are searched one by one,
/// more of them through a hash table.
template <class T>
class NamedEntries {
public:
    using Entry = std::pair<std::string, std::shared_ptr<T>>;

    /// Null when absent.
    const std::shared_ptr<T>* Find(std::string_view name) const {
        const size_t at = PlaceOf(name);
        return at == entries.size() ? nullptr : &entries[at].second;
    }
    bool Contains(std::string_view name) const { return PlaceOf(name) != entries.size(); }

    /// The name must be new.
    void Add(std::string name, std::shared_ptr<T> object) {
        entries.emplace_back(std::move(name), std::move(object));
        if (entries.size() * 2 > table.size() && entries.size() > fewEntries)
            BuildTable();
        else if (!table.empty())
            Enter(entries.size() - 1);
    }
    bool Remove(std::string_view name) {
        const size_t at = PlaceOf(name);
        if (at == entries.size()) return false;
        entries.erase(entries.begin() + at);
        if (!table.empty()) BuildTable();
        return true;
    }

    size_t Count() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    static constexpr size_t fewEntries = 16;

    size_t PlaceOf(std::string_view name) const {
        if (table.empty())
            return std::ranges::find_if(entries, [&](const Entry& entry) { return entry.first == name; }) -
                   entries.begin();
        for (size_t slot = SlotOf(name);; slot = (slot + 1) & (table.size() - 1)) {
            if (table[slot] == 0) return entries.size();
            if (entries[table[slot] - 1].first == name) return table[slot] - 1;
        }
    }
    size_t SlotOf(std::string_view name) const { return std::hash<std::string_view>()(name) & (table.size() - 1); }
    void Enter(size_t place) {
        size_t slot = SlotOf(entries[place].first);
        while (table[slot] != 0) slot = (slot + 1) & (table.size() - 1);
        table[slot] = uint32_t(place + 1);
    }
    void BuildTable() {
        size_t size = 4 * fewEntries;
        while (size < entries.size() * 4) size *= 2;
        table.assign(size, 0);
        for (size_t place = 0; place < entries.size(); ++place) Enter(place);
    }

    std::vector<Entry> entries;
    std::vector<uint32_t> table;  // place + 1 of an entry, 0 where free; a power of two, at most half full
};

}  // namespace Quorvane
