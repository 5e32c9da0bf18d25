/*
 * Makes short names from the characters in Chars, either at random or by counting up from a
 * previous name. Counting works like an odometer, with the last character of Chars as the highest
 * digit.
 */
#include "sdk/foundation/core/SimpleGuid.h"

#include <stdexcept>

#include "engine/math/Random.h"

namespace Quorvane::Utility {

std::string SimpleGuid::NewGuid(int length) {
    std::string guid;
    for (int i = 0; i < length; ++i) guid += Chars[engine::Random::Shared().Range(0, int(Chars.size()))];
    return guid;
}

std::string SimpleGuid::NextGuid(const std::string& previous, int maxLength) {
    const size_t counted = previous.find_last_not_of(Chars.back());
    // Nothing is left to raise, so the name grows by one: "zz" becomes "000", and an empty name
    // becomes "0".
    if (counted == std::string::npos) {
        if (maxLength >= 1 && int(previous.size()) >= maxLength)
            throw std::length_error("Unable to create next guid within provided length.");
        return FirstGuid(int(previous.size()) + 1);
    }
    // Raises the last character that is not the highest and resets those behind it: "Azz" has it
    // at 0, which gives "B" and then "00".
    std::string next = previous.substr(0, counted);
    next += Chars[Chars.find(previous[counted]) + 1];
    return next + FirstGuid(int(previous.size() - counted - 1));
}

}  // namespace Quorvane::Utility
