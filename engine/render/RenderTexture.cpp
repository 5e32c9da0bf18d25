/*
 * Makes textures that can be drawn into, ends temporary ones and reads their pixels back through
 * Picture.
 */
#include "engine/render/RenderTexture.h"

#include "engine/core/Describe.h"
#include "engine/render/Picture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

RenderTexture::RenderTexture(int width, int height, int depthBits, TextureFormat format, int samples)
    : Texture(width, height, format), depthBits(depthBits), samples(samples) {
    wrap = TextureWrap::Clamp;
}

RenderTexture* RenderTexture::Temporary(int width, int height, int depthBits, TextureFormat format, int samples) {
    RenderTexture* made = Make<RenderTexture>(width, height, depthBits, format, samples);
    made->isTemporary = true;
    return made;
}

void RenderTexture::Release() {
    Picture::Drop(*this);
    if (isTemporary) Destroy(this);
}

const std::vector<Color32>& RenderTexture::ReadPixels() const {
    read = Picture::Read(*this);
    // An empty read means Picture had nothing to give. Pixels that were written then come first;
    // without uploads the background fills the whole size, so 4 by 2 gives 8 equal colours.
    if (read.empty() && Uploads() > 0) return Written();
    if (read.empty()) read.assign(size_t(Width()) * size_t(Height()), background);
    return read;
}

DESCRIBE(RenderTexture, Texture) {}

}  // namespace engine
