#pragma once
#include <span>
#include <vector>

#include "engine/math/Shapes.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

namespace engine {

class Camera;
class Mesh;
class WorldShapes;

/// Base of everything that is seen in the world.
class Renderer : public Component {
public:
    int sortingOrder = 0;  ///< among transparent ones: higher lies in front

    Renderer();

    /// The box along the world's axes around the object as it stands now. Without a shape: a point at the object.
    virtual Bounds WorldBounds() const;
    /// The same around a box in the object's own axes.
    Bounds ToWorld(const Bounds& own) const;
    /// On, and seen by some active camera when visibility was last found.
    bool IsVisible();

    /// The shared materials as assigned, one for each part of the mesh.
    const std::vector<Ref<Material>>& Materials() const { return materials; }
    /// The first of them, or null.
    Material* FirstMaterial() const { return materials.empty() ? nullptr : materials.front().Get(); }
    /// Also forgets the own copies.
    void SetMaterials(std::vector<Ref<Material>> now);
    void SetMaterial(Material* now) { SetMaterials({now}); }
    /// Copies for this renderer alone, made at the first call and the same from then on.
    const std::vector<Ref<Material>>& OwnMaterials();
    /// Null when there is no such slot.
    Material* OwnMaterial(int slot = 0);

    /// Values that go before those of the materials, for this renderer only. Copied in both directions.
    ShaderValues GetValues() const { return overrides; }
    void SetValues(const ShaderValues& now) { overrides = now; }
    const ShaderValues& Overrides() const { return overrides; }

    // What the kinds of renderers differ in.
    /// The surface to draw at the object's pose; null for kinds that make their shapes anew.
    virtual Mesh* Surface() const { return nullptr; }
    /// How far each shape of the surface bends it; 100 = the whole shape. Missing ones count as 0.
    virtual std::span<const float> ShapeWeights() const { return {}; }
    /// Shapes in world space as this camera is to see them.
    virtual void AddShapes(const Camera& camera, WorldShapes& shapes) const { (void)camera, (void)shapes; }

protected:
    /// The box in the object's own axes; without a size: a point at the object.
    virtual Bounds OwnBounds() const { return {}; }

private:
    friend class Visibility;
    DESCRIBED;

    std::vector<Ref<Material>> materials;  ///< the shared ones, or the own copies once they were asked for
    bool hasOwnMaterials = false;
    ShaderValues overrides;
    bool isSeen = false, isWatched = false;
    uint64_t bornBefore;  ///< the visibility step
};

}  // namespace engine
