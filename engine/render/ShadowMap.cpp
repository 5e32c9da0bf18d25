/*
 * Draws the sun's shadows into a depth texture of two layers, a fine one near the camera and a
 * wide one up to the shadow distance. Draw remakes the texture when the wanted side has changed,
 * lays both layers around what the camera sees, draws the solid parts of meshes into each and
 * leaves the texture bound to the shadow unit. FromWorld and ToNear use the layers of the last
 * Draw: one leads from the world into the wide layer, the other from there into the fine one.
 */
#include "engine/render/ShadowMap.h"

#include <GLES3/gl3.h>

#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include "engine/render/Quality.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sight.h"
#include "engine/render/SurfaceLook.h"

namespace engine {

namespace {

int WantedSide() {
    constexpr int sides[] = {768, 896, 1024, 1536};
    // Settings outside 0 to 3 take the nearest end, so 7 gives 1536.
    return sides[std::clamp<int>(Quality::shadowResolution, 0, 3)];
}

/// The smallest ball around what the camera sees up to a distance.
struct SeenBall {
    Vector3 center;
    float radius;

    SeenBall(const Camera& camera, float distance) {
        const Vector3 nearMiddle = camera.ViewportToWorld({0.5f, 0.5f, camera.nearPlane}),
                      farMiddle = camera.ViewportToWorld({0.5f, 0.5f, distance}),
                      nearCorner = camera.ViewportToWorld({1, 1, camera.nearPlane}),
                      farCorner = camera.ViewportToWorld({1, 1, distance});
        // Kept above zero because the share below divides by its square.
        const float depth = std::max(Distance(nearMiddle, farMiddle), 0.001f);
        const float before = Distance(nearMiddle, nearCorner), behind = Distance(farMiddle, farCorner);
        // From here both corners are equally far away.
        const float share = Clamp01(0.5f + (behind * behind - before * before) / (2 * depth * depth));
        // With depth 4, before 1 and behind 3 the share is 0.5 + 8 / 32 = 0.75. The centre is then
        // 3 from the near middle and 1 from the far one, and both corners lie at the root of 10.
        // In a very wide view the share stops at 1 and the far corner sets the radius.
        center = Lerp(nearMiddle, farMiddle, share);
        radius = std::max(Distance(center, farCorner), Distance(center, nearCorner));
    }
};

/// What the sun shines through, and what shines itself, throws no shadow.
bool IsSolid(const Material* material) {
    static const PropertyId target = "_DstBlend";
    const Shader* shader = material ? material->GetShader() : nullptr;
    // A part without material or shader still throws a shadow.
    if (!shader) return true;
    return shader->program == Shader::Program::Lit && shader->blend == Shader::Blend::None &&
           material->GetFloat(target) == 0 && !material->HasKeyword("_ALPHATEST_ON");
}

/// Metres up to which shadows are fine: the farther, the coarser. A subject that is looked at closely has the best.
float NearDistance(const Camera& camera) {
    constexpr float least = 8, most = 24;
    if (camera.subject.radius <= 0) return most;
    // Twice the distance to the subject, held between 8 and 24: a subject 6 metres away gives 12.
    return Clamp(2 * Distance(camera.EyePosition(), camera.subject.centre), least, most);
}

}  // namespace

bool ShadowMap::IsWanted() {
    return Quality::level > 0 && Quality::shadowDistance > 0;
}

void ShadowMap::Draw(const Camera& camera, const Vector3& toSun, WorldPrograms& programs) {
    if (side != WantedSide()) MakeTexture();
    // The transpose of a rotation is its inverse, so this turns world directions into the light's
    // axes.
    toLight = Matrix3::Rotation(Quaternion::Look(-toSun)).Transposed();
    const float distance = std::min<float>(Quality::shadowDistance, camera.farPlane);
    // The fine layer takes at most a fifth of the whole: a distance of 50 ends it at 10, even
    // where NearDistance gives 24.
    fine = Around(camera, std::min(distance * 0.2f, NearDistance(camera)));
    wide = Around(camera, distance);

    glViewport(0, 0, side, side);
    // The clears in the loop obey the scissor test and the depth mask, so both must be set before
    // it.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(true);
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Moves the stored depth back a little, more on steep faces, so that lit surfaces don't shadow
    // themselves.
    glPolygonOffset(2, 4);
    for (const bool isWide : {false, true}) {
        // As an index false is 0, the fine layer, and true is 1, the wide one.
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffers[isWide]);
        glClear(GL_DEPTH_BUFFER_BIT);
        DrawLayer(isWide ? wide : fine, camera, programs);
    }
    glDisable(GL_POLYGON_OFFSET_FILL);
    glActiveTexture(GL_TEXTURE0 + int(TextureUnit::Shadows));
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glActiveTexture(GL_TEXTURE0);
}

void ShadowMap::DrawLayer(const Layer& layer, const Camera& camera, WorldPrograms& programs) const {
    const Matrix4 toClip = ToClip(layer);
    programs.SetView({.worldToClip = toClip});
    Sight sight(toClip, side, 1);
    sight.IncludeWhatIsBefore();  // it throws its shadow into the map
    // The width of one map pixel in the world: radius 32 and side 1024 give 0.0625. Boxes whose
    // half diagonal is shorter are skipped.
    const float smallest = 2 * layer.radius / float(side);
    for (const Renderer* renderer : FindAll<Renderer>()) {
        const Mesh* mesh = renderer->Surface();
        if (!mesh || !renderer->IsEnabled() || !camera.layers.Has(renderer->Host()->layer)) continue;
        const Bounds bounds = renderer->WorldBounds();
        if (bounds.extents.SquaredLength() < smallest * smallest || !sight.Shows(bounds)) continue;
        const GpuProgram& program = programs.Use(WorldPrograms::DepthOnly | WorldPrograms::NeededFor(*renderer, *mesh));
        for (size_t part = 0; part < mesh->parts.size(); ++part)
            if (IsSolid(part < renderer->Materials().size() ? renderer->Materials()[part].Get() : nullptr))
                WorldPrograms::DrawPart(program, *renderer, *mesh, part, sight);
    }
}

ShadowMap::Layer ShadowMap::Around(const Camera& camera, float distance) const {
    const SeenBall seen(camera, distance);
    // It moves by whole pixels, or edges would crawl when the camera moves.
    const float pixel = 2 * seen.radius / float(side);
    // Rounding is done in the light's axes, where the pixel grid lies. With a pixel of 0.05 a
    // centre at 1.23 moves to 1.25. Depth has no such grid, so z stays.
    Vector3 center = toLight * seen.center;
    center.x = std::round(center.x / pixel) * pixel;
    center.y = std::round(center.y / pixel) * pixel;
    return {center, seen.radius};
}

Matrix4 ShadowMap::ToClip(const Layer& layer) const {
    const float r = layer.radius;
    // Turns into the light's axes, moves the layer's centre to the origin and scales a cube of
    // side 2r to clip space. Depth thus reaches r to either side of the centre.
    return Matrix4::Orthographic(-r, r, -r, r, -r, r) * Matrix4::Pose(toLight, -layer.center);
}

Matrix4 ShadowMap::FromWorld() const {
    // Clip space runs from -1 to 1 but texture places and depths from 0 to 1, so everything is
    // halved and moved by a half.
    return Matrix4::Pose(Matrix3::Scale(Vector3::One * 0.5f), Vector3::One * 0.5f) * ToClip(wide);
}

Vector4 ShadowMap::ToNear() const {
    const float scale = wide.radius / fine.radius;
    // A place p in the wide layer lies at p * scale + shift in the fine one. With equal centres
    // and radii 40 and 10, scale is 4 and shift -1.5: the middle 0.5 stays 0.5, and 0.625 reaches
    // the edge at 1.
    const Vector3 shift = (wide.center - fine.center) / (2 * fine.radius) + Vector3::One * (0.5f - scale / 2);
    return {shift.x, shift.y, shift.z, scale};
}

void ShadowMap::MakeTexture() {
    side = WantedSide();
    // Storage from glTexStorage3D can't change its size, so a new side needs a new texture and new
    // framebuffers.
    glDeleteTextures(1, &texture);
    glDeleteFramebuffers(2, framebuffers.data());
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_DEPTH_COMPONENT24, side, side, 2);
    // With comparison on, a lookup returns whether the given depth passes instead of the stored
    // depth, and linear filtering can blend neighbouring results.
    const std::pair<uint32_t, int> settings[] = {{GL_TEXTURE_MIN_FILTER, GL_LINEAR},
                                                 {GL_TEXTURE_MAG_FILTER, GL_LINEAR},
                                                 {GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE},
                                                 {GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE},
                                                 {GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE},
                                                 {GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL}};
    for (const auto& [name, value] : settings) glTexParameteri(GL_TEXTURE_2D_ARRAY, name, value);
    glGenFramebuffers(2, framebuffers.data());
    for (int layer = 0; layer < 2; ++layer) {
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffers[size_t(layer)]);
        glFramebufferTextureLayer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, texture, 0, layer);
        // Only depth is attached, so colour output is switched off for each framebuffer.
        const uint32_t none = GL_NONE;
        glDrawBuffers(1, &none);
    }
}

}  // namespace engine
