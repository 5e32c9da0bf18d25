#pragma once
#include "engine/render/Texture.h"

namespace engine {

/// A picture that a camera draws into; pixels can be written too. Without a graphics device it holds the camera's
/// background colour.
class RenderTexture : public Texture {
public:
    RenderTexture(int width, int height, int depthBits = 24, TextureFormat format = TextureFormat::Rgba32,
                  int samples = 1);

    int DepthBits() const { return depthBits; }
    int Samples() const { return samples; }

    /// One that `Release` ends.
    static RenderTexture* Temporary(int width, int height, int depthBits = 0,
                                    TextureFormat format = TextureFormat::Rgba32, int samples = 1);
    /// Gives the graphics memory back; the next drawing takes it anew.
    void Release();

    /// What was drawn last, row 0 at the bottom.
    const std::vector<Color32>& ReadPixels() const;
    const std::vector<Color32>& Pixels() const override { return ReadPixels(); }

    /// For the renderer: the colour of a picture in which nothing could be drawn.
    void SetBackground(const Color& color) { background = color; }

private:
    int depthBits, samples;
    bool isTemporary = false;
    Color32 background{0, 0, 0, 0};
    mutable std::vector<Color32> read;
};

}  // namespace engine
