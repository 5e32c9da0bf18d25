#pragma once
#include <string>

namespace engine {

/// What becomes of a text by what was typed in this frame.
struct Typing {
    std::string text;
    bool isOver = false;  ///< Enter was among them

    explicit Typing(std::string before);
};

}  // namespace engine
