#pragma once
#include <string>

namespace engine {

/// What the keys that went down in this frame make of a text.
struct Typing {
    std::string text;
    bool isOver = false;  ///< Enter was among them

    explicit Typing(std::string before);
};

}  // namespace engine
