#pragma once
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/ShadowMap.h"
#include "engine/render/Sight.h"
#include "engine/render/SurfaceLook.h"
#include "engine/render/WorldPrograms.h"
#include "engine/render/WorldShapes.h"

namespace engine {

class Mesh;
class Renderer;
struct GpuMesh;

/// Draws what one camera sees.
class WorldPicture {
public:
    WorldPicture();  ///< throws when the device refuses its programs
    void Draw(const Camera& camera, uint32_t framebuffer);
    /// One renderer once more, as the camera drawn last sees it, into the framebuffer that is bound.
    void DrawAgain(const Renderer& renderer, size_t part, const Camera& camera, const Material* material);
    /// With a program of the caller's, which is in use.
    void DrawAgain(const Renderer& renderer, size_t part, const Camera& camera, const GpuProgram& program);

private:
    /// As the shaders know it.
    enum class SubjectRole { None, Whole, Effect };

    /// One part of a mesh, or the shapes of one renderer.
    struct Item {
        SurfaceLook look;
        const Material* material;
        const Renderer* renderer;
        const Mesh* mesh;
        size_t part;
        int sortingOrder;
        float distance;
        WorldShapes shapes;
    };

    /// Something before the subject, which fades away.
    struct Glass {
        Ref<const SceneObject> thing;
        float share;         ///< up to 0 it is whole
        double lastHid = 0;  ///< the subject; unscaled time
    };

    void Clear(const Camera& camera);
    void BeginView(const Camera& camera, uint32_t framebuffer);
    void DrawSky(const Camera& camera);
    void Collect(const Camera& camera);
    SurfaceLook LookOf(const Material* material, const Renderer& renderer);
    void AddMesh(const Renderer& renderer, const Mesh& mesh, float distance, float closeness);
    void AddShapes(const Renderer& renderer, const Camera& camera, float distance);
    void DrawItem(const Item& item);
    const GpuProgram& BeginSurface(const SurfaceLook& look, unsigned abilities = 0);
    void DrawMesh(const Renderer& renderer, const Mesh& mesh, size_t part, const GpuProgram& program,
                  const Vector3& rounding = {});
    Vector3 Rounding(const Item& item) const;
    void DrawShapes(const WorldShapes& shapes, const SurfaceLook& look);
    void DrawCorners(const std::vector<WorldShapes::Corner>& corners);

    // What fades before the subject
    void TurnToGlass(const Camera& camera);
    const Glass* GlassOf(const Renderer& renderer) const;
    bool IsOfSubject(const Renderer& renderer) const;
    std::vector<std::pair<Vector3, Vector3>> SightLines(const Camera& camera) const;
    const SceneObject& ThingOf(const Renderer& renderer);
    const SceneObject& OpenedWith(const Renderer& renderer);
    float Closeness(const Renderer& renderer, const Camera& camera);
    bool HidesSubject(const Renderer& renderer, const std::vector<std::pair<Vector3, Vector3>>& sightLines) const;
    SubjectRole RoleOf(const Item& item) const;

    WorldPrograms programs;
    ShadowMap shadows;
    bool isShadowed = false;
    uint32_t shapeArray = 0, shapeBuffer = 0;
    std::vector<Item> items;
    std::unordered_map<const Material*, SurfaceLook> looks;  ///< in this picture, of renderers without own values
    bool isMirrored = false;
    Sight sight;
    Vector3 towardEye;
    float pixelsAtOne = 0;  ///< how many pixels a metre takes that is a metre away
    Camera::Subject subject;
    float subjectDepth = 0;  ///< metres before the eye; 0 = nobody
    std::vector<Glass> glasses;
    double lastTurn = 0;                                          ///< unscaled time
    std::unordered_map<uint32_t, Ref<const SceneObject>> things;  ///< by the identifiers of their parts' renderers
    std::unordered_map<uint32_t, float> closenesses;              ///< by those of the things, in this picture
    SubjectRole role{};                                           ///< of what is drawn now
    Color fogColor;
};

}  // namespace engine
