#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Component.h"
#include "game/core/audio/SfxManager.h"

class RagdollController;

/// The ground throws a flier on a few times, each time lower, as water does with a flat stone.
class GroundSkips : public engine::Component {
public:
    int count = 3;
    float height = 1.8f;                                  ///< metres above this object, where he turns
    float rise = 9;                                       ///< metres per second up, the first time
    float fallShare = 0.2f;                               ///< of his fall that comes back on top
    float lower = 0.8f;                                   ///< share of the last rise
    float fallAhead = 0;                                  ///< share of a dive that carries him ahead
    float gliding = 16;                                   ///< metres per second of falling that are no dive
    float kept = 0.85f;                                   ///< share of his way ahead
    float slowest = 7;                                    ///< metres per second ahead: slower ones stay down
    engine::Ref<engine::SceneObject> effect, lastEffect;  ///< appears where he touches down
    std::vector<SfxManager::ClipType> clips;

    void OnPhysicsStep() override;

private:
    void Skip(RagdollController& rider);

    int done = 0;
};
