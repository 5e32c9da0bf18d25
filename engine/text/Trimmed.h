#pragma once
#include <string>
#include <string_view>

namespace engine {

/// A text without the blanks and line breaks around it.
inline std::string Trimmed(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const size_t first = text.find_first_not_of(blanks);
    return std::string(first == text.npos ? "" : text.substr(first, text.find_last_not_of(blanks) + 1 - first));
}

}  // namespace engine
