/*
 * Emits dirt at random corners of a mesh. CacheVerts picks the corners once, with their normals,
 * and SpawnDirtParticles draws from that list, so later changes to the threshold or coverage need
 * another CacheVerts.
 */
#include "game/vehicles/props/DirtParticleSpawner.h"

#include "engine/math/Random.h"

using namespace engine;

void DirtParticleSpawner::OnStart() {
    emitter = Get<ParticleSystem>();
    CacheVerts();
}

void DirtParticleSpawner::CacheVerts() {
    isCached = true;
    spots.clear();
    const Mesh* mesh = targetMeshFilter ? targetMeshFilter->mesh.Get() : nullptr;
    if (!mesh) return;
    for (size_t i = 0; i < mesh->vertices.size(); ++i) {
        // Both limits apply: of 400 corners below yThreshold, a coverage of 0.25 keeps about 100.
        // The height is measured in the mesh's own frame.
        if (mesh->vertices[i].y >= yThreshold || Random::Shared().Value() >= vertexCoverage) continue;
        spots.push_back({mesh->vertices[i], i < mesh->normals.size() ? mesh->normals[i] : Vector3::Up});
    }
}

void DirtParticleSpawner::SpawnDirtParticles(std::optional<int> count) {
    // A call may arrive before OnStart has filled the list.
    if (!isCached) CacheVerts();
    if (!emitter || spots.empty()) return;
    Random& random = Random::Shared();
    // Without a count particleCount applies; zero or less emits nothing.
    for (int i = count.value_or(particleCount); i > 0; --i) {
        const Spot& spot = spots[random.Range(0, int(spots.size()))];
        ParticleStart start;
        start.position = spot.position;
        start.velocity = Vector3::Zero;
        start.size = random.Range(particleSize.x, particleSize.y);
        start.lifetime = random.Range(particleLifetime.x, particleLifetime.y);
        start.rotation = AnglesOn(spot.normal);
        emitter->Emit(start, 1);
    }
}

/// Flat on the surface.
Vector3 DirtParticleSpawner::AnglesOn(const Vector3& normal) const {
    const SceneObject& mesh = *targetMeshFilter->Host();
    const Vector3 up = mesh.DirectionToWorld(normal);
    Vector3 forward = Normalized(Cross(up, mesh.Up()));
    // A normal along the mesh's up axis, as on a flat roof, makes the first cross product zero, so
    // the forward axis stands in.
    if (forward == Vector3::Zero) forward = Normalized(Cross(up, mesh.Forward()));
    return Quaternion::Look(forward, up).Angles();
}

DESCRIBE(DirtParticleSpawner, Component) {
    FIELDS(targetMeshFilter, yThreshold, vertexCoverage, particleCount, particleSize, particleLifetime);
}
