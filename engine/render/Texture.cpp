/*
 * Keeps the pixels of a picture in main memory and resamples them. The store stays empty until the
 * pixels are first read or set, and setting them doesn't count as an upload: Upload has to follow.
 */
#include "engine/render/Texture.h"

#include "engine/core/Describe.h"
#include "engine/core/Ref.h"
#include "engine/core/Static.h"

namespace engine {

Texture::Texture(int width, int height, TextureFormat format, bool mips, bool linear)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format), hasMips(mips), isLinear(linear) {}

const std::vector<Color32>& Texture::Written() const {
    if (pixels.empty()) pixels.assign(size_t(width) * size_t(height), {255, 255, 255});
    return pixels;
}

bool Texture::SetPixels(std::vector<Color32> now) {
    // A wrong count leaves the old pixels in place.
    if (now.size() != size_t(width) * size_t(height)) return false;
    pixels = std::move(now);
    return true;
}

Texture* Texture::Scaled(int newWidth, int newHeight) const {
    // Only the format is handed on; mips, linear, filter and wrap start at their defaults.
    Texture* scaled = Make<Texture>(newWidth, newHeight, format);
    const std::vector<Color32>& from = Pixels();
    const auto at = [&](int x, int y) {
        // Neighbours past the right or top edge repeat the last pixel, whatever the wrap mode
        // says.
        return Color(from[size_t(std::min(y, height - 1)) * size_t(width) + size_t(std::min(x, width - 1))]);
    };
    std::vector<Color32> to;
    to.reserve(size_t(scaled->width) * size_t(scaled->height));
    for (int y = 0; y < scaled->height; ++y) {
        // Divides by the size of the new texture, not by the argument, since the constructor
        // raises sizes below 1.
        const float v = float(y) * float(height) / float(scaled->height);
        for (int x = 0; x < scaled->width; ++x) {
            // From width 2 to 4, x = 1 gives u = 0.5: half of column 0 and half of column 1.
            const float u = float(x) * float(width) / float(scaled->width);
            const int left = int(u), low = int(v);
            const Color bottom = Lerp(at(left, low), at(left + 1, low), u - float(left));
            const Color top = Lerp(at(left, low + 1), at(left + 1, low + 1), u - float(left));
            to.push_back(Lerp(bottom, top, v - float(low)));
        }
    }
    scaled->pixels = std::move(to);
    return scaled;
}

ENUM(TextureFormat, Rgba32, Rgb24, Rgb565, TwoHalfFloats);
ENUM(TextureFilter, Linear, Point);
ENUM(TextureWrap, Repeat, Clamp);
DESCRIBE(Texture, Asset) {
    FIELDS(filter, wrap);
}

}  // namespace engine
