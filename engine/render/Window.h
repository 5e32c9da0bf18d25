#pragma once
#include <string>

#include "engine/math/Vector.h"

namespace engine {

/// The window, or a stand-in without a display, with its OpenGL ES context.
class Window {
public:
    /// Throws `std::runtime_error` with the reason.
    static void Open(bool isVisible, int width, int height, const std::string& title);
    static void Close();
    static bool IsOpen();
    static bool IsVisible();
    /// Pixels.
    static Vector2 Size();
    /// Shows what was drawn.
    static void Present();
};

}  // namespace engine
