#pragma once
#include "engine/core/Event.h"
#include "game/level/goals/ShatterPieces.h"
#include "game/level/goals/Shredder.h"

class RagdollSimpleController;
class RearWheelDrive;

/// The finish of a ramp level: a model that bursts when it is hit, or a shredder that swallows whoever comes.
class FinishTarget : public Shredder {
public:
    static inline engine::Static<bool> IsDone{false};                    ///< the finish was reached
    static inline engine::Static<bool> IsShredding{false};               ///< the first one is still on its way
    static inline engine::Static<engine::Event<>> OnFinishTriggerEvent;  ///< it burst

    engine::Vector2 addPointsRange{500, 1000};        ///< hit points, both ends included
    engine::Ref<engine::SceneObject> wholeObject;     ///< the model before it bursts
    engine::Ref<engine::SceneObject> shatterParent;   ///< its pieces; turns the finish camera
    Refs<engine::SceneObject> ignoreCollidersParent;  ///< nothing below these touches the target
    bool itsShredder = false;
    bool onlyKill = false;  ///< the finish does not count as reached
    bool playShredderLoopClip = false;

    ShatterPieces pieces;
    engine::Ref<engine::Collider> thisCollider;

    using Shredder::ShreddIt;
    void HitTarget(engine::Body* hitRigid);
    /// Once.
    void AddPoints(const engine::Body& hitRigid);
    void ShreddIt(engine::Body* rigid);
    void ShreddIt(engine::Body* rigid, RearWheelDrive* vehicle);
    void ShreddIt(engine::Body* rigid, RagdollSimpleController* ragdoll);

    void OnCreate() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    bool HasArrived(float distance, const engine::Vector3& scale) const override;
    void HolderStopped(int index) override;

private:
    void PreparePieces();
    void Finish(const engine::Body& hitRigid);
};
