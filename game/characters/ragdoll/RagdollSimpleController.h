#pragma once
#include "game/characters/ragdoll/PassengerRagdoll.h"

/// A passenger that anything solid throws off after the vehicle's jump. The finish may shred it.
class RagdollSimpleController : public PassengerRagdoll {
public:
    bool canTriggerWin = false;  ///< flying off slows the game for a moment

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

    void OnCreate() override;
};
