#pragma once
#include <vector>

#include "engine/math/Random.h"

/// A random place in a list: a wanted one if there is any, else any; -1 in an empty list.
template <class Test>
int DrawIndex(size_t count, Test isWanted) {
    std::vector<int> wanted;
    for (int i = 0; i < int(count); ++i)
        if (isWanted(i)) wanted.push_back(i);
    engine::Random& random = engine::Random::Shared();
    if (!wanted.empty()) return wanted[random.Range(0, int(wanted.size()))];
    return count ? random.Range(0, int(count)) : -1;
}
inline int DrawIndex(size_t count) {
    return DrawIndex(count, [](int) { return true; });
}
/// Another place than the last one, while there is another.
inline int DrawOther(size_t count, int last) {
    return DrawIndex(count, [last](int index) { return index != last; });
}
