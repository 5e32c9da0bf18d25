#pragma once
#include <cmath>

/// The share that a part has of a whole. There is none of an empty whole: the last known one stays.
inline float ShareOf(float part, float whole, float last) {
    return std::fabs(whole) > 1e-6f ? part / whole : last;
}
