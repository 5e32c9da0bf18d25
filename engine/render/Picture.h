#pragma once
#include <cstdint>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

class Camera;
class RenderTexture;
class Texture;

/// The frame's picture: every camera, then what lies on the screen. Behind Render and Camera::Render.
class Picture {
public:
    /// When the device has been opened; throws when it refuses a program.
    static void Prepare();
    /// The device is gone.
    static void Forget();

    /// Over the whole window, at once; what doesn't fit its shape is cut off.
    static void ShowStill(const Texture& picture);
    /// One camera into its target, at once.
    static void DrawNow(const Camera& camera);
    /// Draws the last frame if that is still to be done.
    static void Finish();
    /// The last frame, row 0 at the bottom.
    static std::vector<Color32> Read(int& width, int& height);

    /// What a camera drew into a texture; empty when nothing could be drawn.
    static std::vector<Color32> Read(const RenderTexture& target);
    /// Gives its graphics memory back.
    static void Drop(const RenderTexture& target);

    /// What OnImage gets as its source: a picture of the camera's size.
    static RenderTexture* ImageOf(const Camera& camera);
};

}  // namespace engine
