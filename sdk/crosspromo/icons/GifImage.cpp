/*
 * Copies a decoded picture together with its pixels, or makes a texture of it.
 */
#include "sdk/crosspromo/icons/GifImage.h"

namespace Quorvane::CrossPromo::Codecs {

GifImage GifImage::Clone() const {
    GifImage clone = *this;
    // The copy above shares the pixels with this picture; here it gets its own.
    if (rawImage) clone.rawImage = std::make_shared<Pixels>(*rawImage);
    return clone;
}

engine::Texture* GifImage::CreateTexture() const {
    auto* texture = engine::Make<engine::Texture>(width, height);
    texture->filter = engine::TextureFilter::Point;
    texture->wrap = engine::TextureWrap::Clamp;
    if (rawImage) texture->SetPixels(*rawImage);
    texture->Upload();
    texture->Compress();
    return texture;
}

}  // namespace Quorvane::CrossPromo::Codecs
