#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/physics/Contact.h"
#include "engine/scene/Layers.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/Refs.h"

class DestructiblePiece;

/// A structure of loose pieces that stand still until one is struck. The struck ones fly off at once, their neighbours
/// follow in a short cascade, and each piece freezes again where it comes to rest.
class DestructionController : public engine::Component {
public:
    enum class TriggerMode : int32_t { CollisionEnter, TriggerEnter, Both, ManualOnly };
    enum class CascadeMode : int32_t { Vertical, Radial, Mixed };
    enum class ImpactSelectionMode : int32_t { ClosestPieceToPoint, AllPiecesWithinRadius };
    enum class ColliderPolicy : int32_t {
        PreferMeshColliderElseBox,
        ForceBoxCollider,
        UseExistingOnlyButFallbackToBox
    };

    // The pieces
    engine::Ref<engine::SceneObject> piecesRoot;  ///< the pieces are below it; none: below the own object
    bool includeInactiveChildren = false;
    ColliderPolicy colliderPolicy = ColliderPolicy::UseExistingOnlyButFallbackToBox;
    bool preferExistingMeshCollider = true;  ///< a mesh stays when it can be made convex
    bool autoAddColliderIfMissing = true;

    // What strikes them
    TriggerMode triggerMode = TriggerMode::TriggerEnter;
    engine::LayerMask allowedLayersMask;
    std::string requireTag;  ///< empty: any
    ImpactSelectionMode impactSelection = ImpactSelectionMode::AllPiecesWithinRadius;
    float impactRadius = 1.6f;  ///< metres
    std::vector<SfxManager::ClipType> onImpactSfxTab;
    float impactSfxVolume = 1;

    // The cascade
    CascadeMode cascadeMode = CascadeMode::Vertical;
    int maxPiecesPerEvent = 50;
    int maxCascadeDepth = 16;
    float baseDelay = 0.02f, randomDelayRange = 0.12f;  ///< seconds after the impact
    float neighborActivationChance = 0.9f;              ///< 0..1
    float radialRadius = 3;                             ///< metres in which the chance falls to 0
    bool radialFalloffByDistance = true;
    float verticalBias = 0.65f;    ///< chance that the mixed mode goes up
    float neighborExpand = 0.12f;  ///< metres by which a piece reaches beyond its box
    int maxNeighborsPerPiece = 10;

    // The flight
    float impulseStrength = 7;     ///< newton seconds
    float impulseUpFactor = 0.3f;  ///< lifts the direction
    engine::Vector2 randomTorqueImpulse{0, 0.8f};
    float activationSeparationNudge = 0.02f;  ///< metres away from the impact
    float clampLinearVelocity = 18;           ///< metres per second; 0: no limit
    float clampAngularVelocity = 25;          ///< radians per second; 0: no limit
    bool useGravityWhenActive = true;
    float minLinearSpeed = 0.05f;     ///< metres per second that count as still
    float minAngularSpeed = 0.25f;    ///< radians per second that count as still
    float stableTimeToFreeze = 0.6f;  ///< seconds
    float maxSimTime = 5;             ///< seconds after which a moving piece freezes anyway
    int activeLayer = 0, frozenLayer = 28;

    engine::Event<int> OnInitialized;                      ///< number of pieces
    engine::Event<engine::SceneObject*> OnPieceActivated;  ///< it flies off
    engine::Event<int, int> OnCascadeStep;                 ///< pieces that joined, and all so far
    engine::Event<engine::SceneObject*> OnFrozen;
    engine::Event<> OnAllFrozen, OnReset;

    engine::SceneObject* Root() const { return piecesRoot ? piecesRoot.Get() : Host(); }
    void InitializeIfNeeded();
    /// Strikes by hand, in every mode. One event at a time.
    void ActivateAtPoint(const engine::Vector3& impactPoint, const engine::Vector3& forceDirection = {});
    /// The whole structure again.
    void ResetPieces();
    void RebuildNeighborsGraph();
    void ValidateSetup();

    void NotifyCollision(const DestructiblePiece& piece, const engine::Contact& collision);
    void NotifyTrigger(const DestructiblePiece& piece, const engine::Collider& other);

    void OnCreate() override { InitializeIfNeeded(); }
    void OnUpdate() override;

private:
    struct PendingActivation {
        int index;
        double time;  ///< game time
        engine::Vector3 impactPoint;
        engine::Vector3 forceDir;  ///< zero: away from the impact
        int depth;                 ///< steps from the struck pieces
    };
    struct PieceState {
        engine::Ref<DestructiblePiece> piece;
        std::vector<int> neighborsAll, neighborsAbove;
        double activatedAt = -999;  ///< game time; below 0: stands
        float stillTime = 0;        ///< seconds
        uint64_t visitStamp = 0;    ///< the last event that reached it
    };

    // Setting up
    void Collect(const engine::SceneObject& holder);
    void SetUp(PieceState& state) const;
    engine::Collider* PrepareShape(const DestructiblePiece& piece) const;
    void MeasurePieces();
    void FindNeighbors(PieceState& state) const;

    // The cascade
    bool MayStrike(const engine::SceneObject& other) const;
    std::vector<int> FindSeeds(const engine::Vector3& impactPoint) const;
    bool HasRoom() const { return int(_pending.size()) < maxPiecesPerEvent; }
    void Schedule(const engine::Vector3& impactPoint, const engine::Vector3& forceDirection);
    const std::vector<int>& WayOn(const PieceState& from) const;
    void Pull(int index, const PendingActivation& from);
    float ChanceToJoin(const DestructiblePiece& piece, const engine::Vector3& impactPoint) const;

    // The flight
    void ActivateDue();
    void Activate(const PendingActivation& due);
    void Push(engine::Body& body, const PendingActivation& due, const engine::Vector3& away) const;
    void FollowActive();
    bool HasComeToRest(PieceState& state) const;
    void Freeze(DestructiblePiece& piece);

    std::vector<PieceState> _pieces;
    std::vector<PendingActivation> _pending;
    std::vector<int> _active;
    uint64_t _stamp = 0;  ///< number of the event
    bool _initialized = false, _eventInProgress = false;
};
