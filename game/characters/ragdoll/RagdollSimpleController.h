#pragma once
#include "game/characters/ragdoll/PassengerRagdoll.h"

/// A passenger that anything solid throws off after the vehicle's jump. The finish may shred it. The finger may steer
/// it on its way.
class RagdollSimpleController : public PassengerRagdoll {
public:
    bool canTriggerWin = false;  ///< flying off slows the game for a moment
    float somersault = 0;        ///< radians per second, head first, as he flies off
    float steerRange = 0;        ///< metres from the middle to which the finger draws him in his flight; 0: nowhere

    std::vector<engine::Ref<engine::Collider>> colls;
    bool physicEnabled = false;  ///< it has flown off

    void SetRigidbodyPhysic(bool enable);
    void HandleTriggerEnter();
    /// Stops it for the shredder, which also blows the vehicle apart.
    void PrepareForShredd(const engine::Vector3& shredderPos, const engine::Quaternion& shredderRot, bool endGame);

    /// Who has flown off and may reach the goal without the vehicle; null: nobody.
    static const RagdollSimpleController* ThrownAtGoal();
    /// And has not come to rest yet.
    static bool IsThrownOff();
    /// Whole metres that he is ahead of the vehicle, which may drive on past him.
    static int MetresAhead(const engine::Vector3& vehicle);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Steer(float finger);

    float pressX = 0, pressPlace = 0;  ///< share of the screen's width, metres from the middle
    bool steers = false;               ///< the finger has moved since it was put down, or since he was thrown off
};
