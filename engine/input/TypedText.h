#pragma once
#include <string>

namespace engine {

/// What the player types, as the keyboard's layout has it: letters of any case, signs, accents. Keys alone don't tell.
class TypedText {
public:
    static constexpr char Backspace = '\b', Enter = '\n';

    /// In this frame, in the order of typing; also holds the two keys above.
    static const std::string& Now();
    /// For the window and for tests; counts from the next frame on. Main thread.
    static void Feed(const std::string& text);
};

}  // namespace engine
