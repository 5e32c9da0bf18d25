/*
 * Does the work common to the renderers: world bounds, visibility and the step from shared to own
 * materials. OwnMaterials puts copies into the renderer's list and also records them in ownCopies.
 * That list is swept when a scene is loaded in Replace mode, and copies that no renderer shows are
 * destroyed.
 */
#include "engine/render/Renderer.h"

#include <unordered_set>

#include "engine/core/Describe.h"
#include "engine/render/Visibility.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

/// Every copy made for one renderer. Others may show it too, so it goes only when a new scene finds it unused.
Static<std::vector<Ref<Material>>> ownCopies;

void DropUnusedCopies(SceneRef, Mode mode) {
    if (mode != Mode::Replace || ownCopies.empty()) return;
    std::unordered_set<const Material*> shown;
    // Inactive renderers count too, or their copies would be destroyed while they still refer to
    // them.
    for (const Renderer* renderer : FindAll<Renderer>(Inactive::Include))
        for (const auto& material : renderer->Materials()) shown.insert(material.Get());
    std::erase_if(ownCopies.Value(), [&](const Ref<Material>& copy) {
        if (shown.contains(copy.Get())) return false;
        if (copy) Destroy(copy);
        return true;
    });
}

void FollowScenes() {
    Scenes::Loaded.Subscribe(&DropUnusedCopies);
}
PROCESS_HOOK(BeforeFirstScene, FollowScenes);

}  // namespace

Renderer::Renderer() : bornBefore(Visibility::Steps()) {}

Bounds Renderer::WorldBounds() const {
    return ToWorld(OwnBounds());
}

Bounds Renderer::ToWorld(const Bounds& own) const {
    const Matrix3& linear = Host()->LinearToWorld();
    const auto absolute = [](const Vector3& v) { return Vector3(std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)); };
    // Absolute axes give the upright box that encloses the turned one: extents (1, 2, 0) turned by
    // 90 degrees about z become (2, 1, 0).
    return {Host()->PointToWorld(own.center), absolute(linear.x) * own.extents.x + absolute(linear.y) * own.extents.y +
                                                  absolute(linear.z) * own.extents.z};
}

bool Renderer::IsVisible() {
    return IsOn() && Visibility::IsSeen(*this);
}

void Renderer::SetMaterials(std::vector<Ref<Material>> now) {
    materials = std::move(now);
    hasOwnMaterials = false;
}

const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    // The flag is set at once, so later calls return the same copies. SetMaterials clears it, and
    // the next call copies the new list.
    if (std::exchange(hasOwnMaterials, true)) return materials;
    for (Ref<Material>& material : materials) {
        if (!material) continue;
        material = Make<Material>(*material);
        ownCopies.push_back(material);
    }
    return materials;
}

Material* Renderer::OwnMaterial(int slot) {
    const std::vector<Ref<Material>>& own = OwnMaterials();
    return slot >= 0 && slot < int(own.size()) ? own[slot].Get() : nullptr;
}

DESCRIBE(Renderer, Component) {
    FIELDS(sortingOrder, materials);
    FIELD(overrides).Copied();
}

}  // namespace engine
