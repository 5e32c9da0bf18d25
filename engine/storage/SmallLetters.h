#pragma once
#include <string>

namespace engine {

/// Packed files are found whatever the case of their (ASCII) letters.
inline std::string SmallLetters(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}

}  // namespace engine
