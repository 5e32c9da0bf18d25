#pragma once
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// How steps sound on ground with that tag.
struct SurfaceFootstepAudio {
    std::string SurfaceTag;
    std::vector<engine::Ref<engine::AudioClip>> FootstepClips;
};

/// Plays footsteps that sound like the ground below. Its object outlives scene loads.
class FootstepAudioManager : public engine::Component {
public:
    float FootstepVolume = 0.5f;

    // The ray that feels the ground; metres
    float RaycastDistance = 1.5f;
    float RaycastOfffsetY = 1;  ///< of its start above the foot
    engine::LayerMask GroundLayers = engine::LayerMask::None;

    std::vector<SurfaceFootstepAudio> SurfaceAudioClips;
    std::string defaultTag = "Default";  ///< where there is no ground

    /// Null until a scene has brought one.
    static FootstepAudioManager* Instance() { return instance; }

    void PlayFootstepFromPosition(const engine::Vector3& position);
    void PlayFootstep(const engine::SceneObject& foot) { PlayFootstepFromPosition(foot.Position()); }
    std::string DetectSurfaceTag(const engine::Vector3& origin) const;
    /// Null for ground that makes no sound.
    engine::AudioClip* GetFootstepClip(const std::string& tag) const;

    void OnCreate() override;

private:
    static inline engine::Static<engine::Ref<FootstepAudioManager>> instance;
};
