#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/math/Color.h"

namespace engine {

enum class TextureFormat { Rgba32, Rgb24, Rgb565, TwoHalfFloats };
enum class TextureFilter { Linear, Point };
enum class TextureWrap { Repeat, Clamp };

/// A picture for drawing. Row 0 is the bottom row. Main thread only.
class Texture : public Asset {
public:
    TextureFilter filter = TextureFilter::Linear;
    TextureWrap wrap = TextureWrap::Repeat;

    /// White at first. Everything but the size only matters on a graphics device.
    Texture(int width, int height, TextureFormat format = TextureFormat::Rgba32, bool mips = false,
            bool linear = false);

    int Width() const { return width; }
    int Height() const { return height; }
    TextureFormat Format() const { return format; }
    bool HasMips() const { return hasMips; }
    bool IsLinear() const { return isLinear; }

    /// Width times height pixels, row by row from the bottom; another number is refused.
    bool SetPixels(std::vector<Color32> now);
    virtual const std::vector<Color32>& Pixels() const { return Written(); }
    /// What SetPixels wrote last; white before.
    const std::vector<Color32>& Written() const;
    /// Shows what was written by SetPixels.
    void Upload() { ++uploads; }
    /// Asks for less graphics memory; the pixels stay as they are.
    void Compress() { isCompressed = true; }
    bool IsCompressed() const { return isCompressed; }
    /// Rises with each upload.
    uint32_t Uploads() const { return uploads; }

    /// A new picture of another size, each pixel (x, y) read bilinearly at (x / width, y / height).
    Texture* Scaled(int newWidth, int newHeight) const;

    /// PNG, JPEG or the first picture of a GIF, at most 8192 pixels a side; null for anything else.
    static Texture* Decode(std::span<const uint8_t> bytes, bool mips = false);
    std::vector<uint8_t> EncodePng() const;

private:
    int width, height;
    TextureFormat format;
    bool hasMips, isLinear, isCompressed = false;
    uint32_t uploads = 0;
    mutable std::vector<Color32> pixels;  ///< made when first read
};

}  // namespace engine
