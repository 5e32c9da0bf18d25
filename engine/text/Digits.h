#pragma once
#include <string>

namespace engine {

/// A decimal number digit by digit, so that it can be rounded as it is written.
/// "12345" with the point behind the third digit is 123.45; no digits are 0.
struct Digits {
    std::string digits;  ///< neither end is a 0
    int point = 0;       ///< may lie outside the digits
    bool isNegative = false;

    /// To so many decimals, half away from zero. Zero loses its sign.
    void Round(int decimals);
    /// Takes away zeros at both ends.
    void Trim();
    /// The digit at a place before (0, 1 ...) or behind (-1, -2 ...) the point.
    char At(int power) const;
};

}  // namespace engine
