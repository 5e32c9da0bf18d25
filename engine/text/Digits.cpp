/*
 * Trims and rounds numbers held as decimal digits, moving the point along so that the digits keep
 * their places.
 */
#include "engine/text/Digits.h"

namespace engine {

void Digits::Trim() {
    const size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
    digits.erase(0, zeros);
    point -= int(zeros);
    digits.resize(digits.find_last_not_of('0') + 1);
    if (digits.empty()) *this = {};
}

// `end` is the index of the first digit to drop. 99.95 to one decimal: "9995" loses its 5, the
// nines carry, and "1" with the point at 3 is 100.
void Digits::Round(int decimals) {
    const int end = point + decimals;
    if (end >= int(digits.size())) return;
    if (end < 0) return void(*this = {});
    const bool goesUp = digits[size_t(end)] >= '5';
    digits.resize(size_t(end));
    if (goesUp) {
        const size_t last = digits.find_last_not_of('9');
        if (last == std::string::npos) {
            digits.assign(1, '1');
            ++point;
        } else {
            ++digits[last];
            digits.resize(last + 1);
        }
    }
    Trim();
}

// In 123.45 power 0 is index 2, the 3.
char Digits::At(int power) const {
    const int index = point - 1 - power;
    return index >= 0 && index < int(digits.size()) ? digits[size_t(index)] : '0';
}

}  // namespace engine
