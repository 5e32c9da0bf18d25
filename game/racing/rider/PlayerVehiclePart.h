#pragma once
#include <array>

#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/utils/RandomListVector3.h"
#include "game/level/Refs.h"

namespace Game::Character {
class CharacterContaigner;
}
class AnimatedObject;
class PlayerAnimController;

/// A part of the player's ride that bears some hits, then bends or shifts if it can, and breaks off at the next one.
/// Hits are what touches it and the landings of jumps on the road.
class PlayerVehiclePart : public engine::Component {
public:
    engine::SceneEvent<> OnDetachEvent;
    std::array<int, 2> minMaxCollisionCounter{2, 5};  ///< least and most hits that it bears
    Refs<PlayerVehiclePart> enableAfterThis;          ///< bear everything until this one has broken off
    Refs<PlayerVehiclePart> detachWithThis;
    RandomListVector3 addDetachVelocityRandom{{{{0, 3, 0}, {0, 6, 0}}}};   ///< metres per second
    RandomListVector3 addDetachTorqueRandom{{{{-3, -3, -3}, {3, 3, 3}}}};  ///< radians per second
    Refs<engine::SceneObject> disableOnDetach;

    // Bends
    bool useRot = false;
    engine::Vector3 toRot;                      ///< degrees
    float rotSpeed = 4;                         ///< share of the way per second
    bool useSlideValueInsteadRotSpeed = false;  ///< as far as the rider slides
    float rotValueMultiplier = 1;
    Refs<AnimatedObject> rotLoopAnims;  ///< from then until it breaks off

    // Shifts
    bool usePos = false;
    engine::Vector3 toPos;
    float posSpeed = 4;
    bool useSlideValueInsteadPosSpeed = false;
    float posValueMultiplier = 1;
    Refs<AnimatedObject> posLoopAnims;

    /// One hit, by a shape or none; with force it breaks off whatever it bears.
    void DoHit(engine::Collider* other, bool force);
    void DoHit(bool force) { DoHit(nullptr, force); }
    /// Bends, shifts or breaks off; true for the latter.
    bool TryEnableRigid();
    void AnimateRot(float factor);
    void AnimatePos(float factor);
    /// Finds the companions of a part that was copied to another vehicle.
    void SetAfterCopyComponent(const PlayerVehiclePart& copiedFrom);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override { DoHit(&other, false); }

private:
    void CharacterLoaded(Game::Character::CharacterContaigner*);
    void Register();
    bool CanHit(const engine::Collider* other) const;
    bool StartPose(bool isUsed, bool& wasUsed, const Refs<AnimatedObject>& loops);
    void Detach();
    void Throw() const;
    static float NextFactor(float current, float speed, bool bySlide);

    /// Of all parts; whoever looks first finds it.
    static inline engine::Static<engine::Ref<PlayerAnimController>> playerAnimControllerStatic;

    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> shape;
    engine::Vector3 defRot, defPos;
    int collisionCounter = 0;  ///< hits that it still bears
    bool rotWasUsed = false, posWasUsed = false;
    float currentRotFactor = 0, currentPosFactor = 0;
    bool waitForEnable = false;
};
