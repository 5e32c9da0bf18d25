#pragma once
#include <string>
#include <string_view>

namespace Quorvane::Utility {

/// Short names that count up: 0 ... 9 A ... Z a ... z 00 01 ...
class SimpleGuid {
public:
    static constexpr std::string_view Chars = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    /// At random.
    static std::string NewGuid(int length);
    static std::string FirstGuid(int length) { return std::string(length, Chars.front()); }
    /// Throws std::length_error when the next one would be longer than `maxLength`; 0: no limit.
    static std::string NextGuid(const std::string& previous, int maxLength = 0);
    static std::string NextGuidOfLength(const std::string& previous, int length) {
        return int(previous.size()) < length ? FirstGuid(length) : NextGuid(previous, length);
    }
};

}  // namespace Quorvane::Utility
