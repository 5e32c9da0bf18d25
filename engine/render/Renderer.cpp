#include "engine/render/Renderer.h"

#include "engine/core/Describe.h"
#include "engine/render/Visibility.h"

namespace engine {

Renderer::Renderer() : bornBefore(Visibility::Steps()) {}

Bounds Renderer::WorldBounds() const {
    const Bounds own = OwnBounds();
    const Matrix3& linear = Host()->LinearToWorld();
    const auto absolute = [](const Vector3& v) { return Vector3(std::fabs(v.x), std::fabs(v.y), std::fabs(v.z)); };
    return {Host()->PointToWorld(own.center), absolute(linear.x) * own.extents.x + absolute(linear.y) * own.extents.y +
                                                  absolute(linear.z) * own.extents.z};
}

bool Renderer::IsVisible() { return IsOn() && Visibility::IsSeen(*this); }

void Renderer::SetMaterials(std::vector<Ref<Material>> now) {
    materials = std::move(now);
    hasOwnMaterials = false;
}

const std::vector<Ref<Material>>& Renderer::OwnMaterials() {
    if (std::exchange(hasOwnMaterials, true)) return materials;
    for (Ref<Material>& material : materials)
        if (material) material = Make<Material>(*material);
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
