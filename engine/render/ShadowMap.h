#pragma once
#include "engine/math/Matrix.h"
#include "engine/render/WorldPrograms.h"

namespace engine {

class Camera;

/// How deep the light of the sun reaches, drawn as the sun sees the world before a camera: a fine map of what is near,
/// and a wide one. Resolution and distance follow the quality.
class ShadowMap {
public:
    /// Whether the quality asks for shadows.
    static bool IsWanted();

    /// Draws it anew for what the camera sees, and leaves it to the programs of the world.
    void Draw(const Camera& camera, const Vector3& toSun, WorldPrograms& programs);
    /// From the world to the place on the wide map and the depth there, all 0 to 1.
    Matrix4 FromWorld() const;
    /// From there to the fine map: a shift, and a scale as w.
    Vector4 ToNear() const;

private:
    /// A ball in the axes of the light, which the map fits around.
    struct Layer {
        Vector3 center;
        float radius = 1;
    };

    Layer Around(const Camera& camera, float distance) const;
    Matrix4 ToClip(const Layer& layer) const;
    void DrawLayer(const Layer& layer, const Camera& camera, WorldPrograms& programs) const;
    void MakeTexture();

    int side = 0;  ///< pixels
    uint32_t texture = 0;
    std::array<uint32_t, 2> framebuffers{};  ///< of the fine and the wide map
    Matrix3 toLight;
    Layer fine, wide;
};

}  // namespace engine
