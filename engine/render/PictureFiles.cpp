/*
 * Turns PNG, JPEG and GIF bytes into textures and textures into PNG, and registers the readers
 * that load such files as textures or sprites. Both readers go through Texture::Decode. Files
 * store the top row first while textures have row 0 at the bottom, so decoding and encoding both
 * turn the rows over.
 */
#include <cstring>

#include "engine/render/Sprite.h"
#include "engine/storage/Resources.h"

// Largest side of a picture that is read; also keeps damaged headers from asking for all memory.
#define STBI_MAX_DIMENSIONS 8192
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_ONLY_GIF
#define STBI_NO_STDIO
#define STB_IMAGE_STATIC
#define STB_IMAGE_IMPLEMENTATION
#include <stb/stb_image.h>
#define STBI_WRITE_NO_STDIO
#define STB_IMAGE_WRITE_STATIC
#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

namespace engine {

// Gives null for empty input, for more bytes than an int can count and for data that can't be
// decoded. Of an animated GIF the first image is taken.
Texture* Texture::Decode(std::span<const uint8_t> bytes, bool mips) {
    if (bytes.empty() || bytes.size() > size_t(std::numeric_limits<int>::max())) return nullptr;
    int width = 0, height = 0, channels = 0;
    // The 4 asks for four channels per pixel whatever the file has; `channels` still tells the
    // file's own number.
    const std::unique_ptr<stbi_uc, decltype(&std::free)> rows(
        stbi_load_from_memory(bytes.data(), int(bytes.size()), &width, &height, &channels, 4), &std::free);
    if (!rows) return nullptr;
    // An even number means alpha: 2 is grey with alpha, 4 is colour with alpha, while 1 and 3 have
    // none.
    Texture* texture =
        Make<Texture>(width, height, channels % 2 == 0 ? TextureFormat::Rgba32 : TextureFormat::Rgb24, mips);
    std::vector<Color32> pixels(size_t(width) * size_t(height));
    const size_t row = size_t(width) * sizeof(Color32);
    // With a height of 3, row 0 of the file goes to row 2 of the texture.
    for (int y = 0; y < height; ++y)  // files begin with the top row
        std::memcpy(static_cast<void*>(&pixels[size_t(height - 1 - y) * size_t(width)]), rows.get() + size_t(y) * row,
                    row);
    texture->SetPixels(std::move(pixels));
    return texture;
}

std::vector<uint8_t> Texture::EncodePng() const {
    const std::vector<Color32>& from = Pixels();
    const int channels = format == TextureFormat::Rgba32 ? 4 : 3;
    std::vector<uint8_t> rows;
    rows.reserve(from.size() * size_t(channels));
    for (int y = height - 1; y >= 0; --y)
        for (int x = 0; x < width; ++x) {
            const Color32& pixel = from[size_t(y) * size_t(width) + size_t(x)];
            rows.insert(rows.end(), {pixel.r, pixel.g, pixel.b});
            if (channels == 4) rows.push_back(pixel.a);
        }
    std::vector<uint8_t> png;
    // Captures nothing, so that it can be passed as a C function pointer; the vector arrives
    // through `to`.
    const auto write = [](void* to, void* data, int size) {
        const auto* bytes = static_cast<const uint8_t*>(data);
        static_cast<std::vector<uint8_t>*>(to)->insert(static_cast<std::vector<uint8_t>*>(to)->end(), bytes,
                                                       bytes + size);
    };
    stbi_write_png_to_func(write, &png, width, height, channels, rows.data(), width * channels);
    return png;
}

namespace {

Object* ReadTexture(const PackedFile& file, const Type&) {
    Texture* texture =
        Texture::Decode({reinterpret_cast<const uint8_t*>(file.content.data()), file.content.size()}, true);
    if (!texture) {
        Log::Error(file.place + " is no picture");
        return nullptr;
    }
    // The ending stays in the name: "a/b.png" becomes "b.png". Without a slash, npos + 1 wraps to
    // 0 and the whole path is taken.
    texture->name = file.path.substr(file.path.rfind('/') + 1);
    return texture;
}
RESOURCE_READER(Texture, ReadTexture, ".png", ".jpg", ".jpeg", ".gif");

/// With a texture of its own: a sprite ends at its edges, while a material may repeat the same picture.
Object* ReadSprite(const PackedFile& file, const Type& wanted) {
    // The cast holds because ReadTexture returns a Texture or null.
    auto* texture = static_cast<Texture*>(ReadTexture(file, wanted));
    if (!texture) return nullptr;
    texture->wrap = TextureWrap::Clamp;
    Sprite* sprite = Make<Sprite>(texture);
    sprite->name = texture->name;
    return sprite;
}
RESOURCE_READER(Sprite, ReadSprite, ".png", ".jpg", ".jpeg", ".gif");

}  // namespace

}  // namespace engine
