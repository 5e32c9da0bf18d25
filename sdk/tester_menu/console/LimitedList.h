#pragma once
#include <algorithm>
#include <vector>

namespace Quorvane::TesterGUI::Output {

/// A list that drops its oldest entries, many at once, when it grows too long.
template <class T>
class LimitedList {
public:
    int capacity;       ///< below 1: without a limit
    int removeOverlap;  ///< entries dropped at once
    std::vector<T> list;

    LimitedList(int capacity, int removeOverlap)
        : capacity(capacity), removeOverlap(std::max(removeOverlap, 1)) {}  // else it would grow for ever

    void Add(T item) {
        list.push_back(std::move(item));
        if (capacity >= 1 && list.size() > size_t(capacity) + size_t(removeOverlap))
            list.erase(list.begin(), list.begin() + removeOverlap);
    }
    void Clear() { list.clear(); }
    int Count() const { return int(list.size()); }
};

}  // namespace Quorvane::TesterGUI::Output
