#pragma once
#include "engine/render/Renderer.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/goals/ShatterPieces.h"

class RearWheelDrive;

/// The goal of a level: hit by the vehicle, its rider or a racer it disappears, may burst and wins the run.
class SceneTarget : public engine::Component {
public:
    using WinEvent = engine::Event<engine::SceneObject*>;  ///< the object of the body that hit

    static inline engine::Static<engine::Ref<SceneTarget>> Ins;  ///< the one created last
    static inline engine::Static<WinEvent> sceneWinEventStaticEvent;
    WinEvent sceneWinEvent;

    engine::Ref<engine::SceneObject> overrideEndPos;  ///< where the level ends; none: here
    engine::Ref<engine::SceneObject> shatterParent;   ///< each child is a piece
    Refs<engine::SceneObject> shatterHelperParents;   ///< their children become pieces too
    bool dontDisableShatterParent = false;            ///< the pieces are seen before the hit
    bool disableShutterIfLQ = false;
    bool dontDisableGameobject = false;  ///< without a renderer it stays after a hit
    bool allowMultipleHits = false;
    bool clampRigidVelocity = false;  ///< the hit slows what came
    engine::Vector3 clampVelocityFactor{0.5f, 0, 0.5f};
    engine::Ref<engine::SceneObject> objectToEnableAfterSceneWin;
    engine::SceneEvent<> OnHitEvent;  ///< last of a win
    bool setFinishCamAlways = false;  ///< also for those who came in later

    // A spot to which the vehicle is drawn after the hit
    engine::Ref<engine::SceneObject> vehicleTargetPos;
    float vehicleTargetSpeed = 5;  ///< share of the way per second; grows on the way
    bool reparentVehicleAtStart = true, reparentVehicleAtEnd = false;
    bool enableKinematicAtEnd = true;
    bool freezeRigidAtEnd = true;  ///< along x and z
    engine::SceneEvent<> OnTargetEndEvent;

    // Found at the start
    ShatterPieces pieces;
    engine::Ref<engine::Renderer> rend;
    Refs<engine::Collider> colls;
    engine::Ref<engine::SceneObject> go;

    bool hitted = false;
    bool isVehicleTargetCor = false;  ///< the vehicle is being drawn

    engine::Vector3 EndPos() const { return overrideEndPos ? overrideEndPos->Position() : Position(); }
    void HitTarget(engine::Body* hitRigid);
    /// As if the player's vehicle had hit it.
    void ForceHitTarget();
    void ClearUpVelocity(engine::Body* rigid) const;

    void OnCreate() override { Ins = this; }
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    bool IgnoreBrickOrCamera(engine::Collider& other);
    void TakeHitOf(const engine::Collider& other);
    void Hide();
    void Shatter() const;
    void Win(engine::SceneObject* winner);
    engine::Routine VehicleTargetCor();
    void EndVehicleTarget(RearWheelDrive& vehicle);
};
