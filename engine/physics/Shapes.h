#pragma once
#include <memory>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Library.h"

namespace engine {

/// The library's shape for a collider's form at a scale; null for a mesh without points.
std::unique_ptr<btCollisionShape> MakeShape(const ColliderForm& form, const Vector3& scale);

/// The box around a shape.
Bounds BoundsOf(const btCollisionShape& shape, const btTransform& transform);

/// Whether points span a volume, so that a hull can be made around them.
bool SpanVolume(const std::vector<Vector3>& points);

/// Volume and inertia about the own centre for a density of 1; a mesh counts as the box around it.
struct MassOfForm {
    float volume;
    Vector3 centre;   ///< beside the form's own centre, scaled
    Vector3 inertia;  ///< about the form's axes
};
MassOfForm MeasureMass(const ColliderForm& form, const Vector3& scale);

}  // namespace engine
