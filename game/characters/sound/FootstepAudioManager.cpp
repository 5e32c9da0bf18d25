/*
 * Finds the tag of the ground below a position, draws a clip listed for that tag and hands it to
 * the source pool. The first instance is kept across scene loads; a later one destroys its own
 * object, so that Instance goes on returning the first.
 */
#include "game/characters/sound/FootstepAudioManager.h"

#include "engine/physics/Physics.h"
#include "engine/scene/Scenes.h"
#include "game/characters/sound/AudioSourcePool.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

void FootstepAudioManager::OnCreate() {
    if (instance) return Destroy(Host());
    instance = this;
    Scenes::Keep(Host());
}

void FootstepAudioManager::PlayFootstepFromPosition(const Vector3& position) {
    AudioClip* clip = GetFootstepClip(DetectSurfaceTag(position + Vector3::Up * 0.1f));
    if (auto* pool = AudioSourcePool::Instance()) pool->PlayClip(clip, position, FootstepVolume, 1);
}

std::string FootstepAudioManager::DetectSurfaceTag(const Vector3& origin) const {
    // Called for a footstep with the default values, the ray starts 0.1 + 1 = 1.1 m above the foot
    // and is 1.5 m long, so it ends 0.4 m below it.
    const auto ground =
        Physics::Ray(origin + Vector3::Up * RaycastOfffsetY, Vector3::Down, RaycastDistance, GroundLayers);
    return ground ? ground->collider->Host()->tag : defaultTag;
}

AudioClip* FootstepAudioManager::GetFootstepClip(const std::string& tag) const {
    const auto surface = std::ranges::find(SurfaceAudioClips, tag, &SurfaceFootstepAudio::SurfaceTag);
    if (surface == SurfaceAudioClips.end()) return nullptr;
    return Quorvane::PickRandom(surface->FootstepClips).value_or(nullptr);
}

DESCRIBE(SurfaceFootstepAudio) {
    FIELDS(SurfaceTag, FootstepClips);
}
DESCRIBE(FootstepAudioManager, Component) {
    FIELDS(FootstepVolume, RaycastDistance, RaycastOfffsetY, GroundLayers, SurfaceAudioClips, defaultTag);
}
