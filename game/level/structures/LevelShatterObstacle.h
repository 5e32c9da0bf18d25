#pragma once
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/goals/ShatterPieces.h"

/// An obstacle cut into shards beforehand. Whoever of the player's reaches it, breaks it once, and its related ones.
class LevelShatterObstacle : public engine::Component {
public:
    engine::SceneEvent<> OnTriggered;  ///< it broke
    std::vector<SfxManager::ClipType> clipsOnTrigger;
    engine::Vector2 clipsPitchRandom{0.9f, 1.1f}, clipsSoundRandom{0.4f, 0.6f};  ///< pitch and volume from x to y
    bool addPointsOnHit = true;
    engine::Ref<engine::SceneObject> wholeObject;       ///< seen until it breaks; may be none
    engine::Ref<engine::SceneObject> shatterParent;     ///< of the shards; none: its own object
    float explosionForce = 3000, explosionRadius = 10;  ///< newtons and metres, for what lies on the hitter's way
    Refs<LevelShatterObstacle> relatedShatterObjects;

    bool isTriggered = false;

    /// A related object breaks without points and sound.
    void HitTarget(engine::Body* hitRigid, bool itsRelatedObject);

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void AddPointsAndSound(const engine::Vector3& position) const;

    engine::Ref<engine::Collider> collider;
    bool disableMainCollider = false;  ///< the shards have shapes of their own
    ShatterPieces pieces;
};
