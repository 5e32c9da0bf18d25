/*
 * Breaks a structure piece by piece after a strike. A contact or trigger that passes the filters
 * leads to ActivateAtPoint, which picks the seeds and plans the whole cascade at once as a list of
 * pieces with their times. Each update looses those that are due, follows the loose ones and
 * freezes them once they rest or run out of time. Until both lists are empty, _eventInProgress
 * turns new strikes away. The lists hold indices into _pieces, so that table must keep its order.
 */
#include "game/level/structures/DestructionController.h"

#include "engine/math/Random.h"
#include "game/core/utils/Touched.h"
#include "game/level/structures/DestructiblePiece.h"

using namespace engine;

// Strikes

/// None when there is hardly a way.
static Vector3 DirectionOf(const Vector3& way) {
    // The limit applies to the square, so ways of up to 0.01 count as none. The zero vector makes
    // Push choose a direction by itself.
    return way.SquaredLength() > 0.0001f ? Normalized(way) : Vector3();
}

void DestructionController::NotifyCollision(const DestructiblePiece& piece, const Contact& collision) {
    if (triggerMode != TriggerMode::CollisionEnter && triggerMode != TriggerMode::Both) return;
    if (!MayStrike(Touched(collision))) return;
    // A contact may come without points; the piece's own position then stands in.
    const Vector3 point = collision.points.empty() ? piece.Position() : collision.points.front().position;
    ActivateAtPoint(point, DirectionOf(collision.relativeVelocity));
}

void DestructionController::NotifyTrigger(const DestructiblePiece& piece, const Collider& other) {
    if (triggerMode != TriggerMode::TriggerEnter && triggerMode != TriggerMode::Both) return;
    if (other.isTrigger || !MayStrike(*other.Host())) return;  // a volume strikes nothing
    const Vector3 point = other.Nearest(piece.Position());
    // Points from the striking shape towards the piece, so the piece is pushed away from it.
    ActivateAtPoint(point, DirectionOf(piece.Position() - point));
}

/// Its own pieces touch each other all the time.
bool DestructionController::MayStrike(const SceneObject& other) const {
    const auto* piece = other.Get<DestructiblePiece>();
    if (piece && piece->Controller == this) return false;
    // An empty requireTag accepts every tag, while the layer has to be in the mask in either case.
    return allowedLayersMask.Has(other.layer) && (requireTag.empty() || other.tag == requireTag);
}

void DestructionController::ActivateAtPoint(const Vector3& impactPoint, const Vector3& forceDirection) {
    InitializeIfNeeded();
    if (_pieces.empty() || _eventInProgress) return;
    if (auto* sfx = SfxManager::Instance()) sfx->PlayRandomSound(onImpactSfxTab, impactSfxVolume);
    _eventInProgress = true;
    // A new number makes the visit marks of earlier events stale without clearing them.
    ++_stamp;
    // Pieces may lie elsewhere since the last event, and the seeds are chosen by these bounds.
    MeasurePieces();
    Schedule(impactPoint, forceDirection);
    ActivateDue();  // before the next step: by the next picture a fast vehicle may have run into what is still fixed
}

// The cascade

/// Those near the impact, else the nearest one.
std::vector<int> DestructionController::FindSeeds(const Vector3& impactPoint) const {
    constexpr size_t MostSeeds = 16;
    const bool takesAll = impactSelection == ImpactSelectionMode::AllPiecesWithinRadius;
    const float radius = std::fmax(impactRadius, 0.0001f);
    std::vector<int> seeds;
    const DestructiblePiece* nearest = nullptr;
    float least = 0;
    for (const PieceState& state : _pieces) {
        const DestructiblePiece* piece = state.piece;
        if (!piece) continue;
        // Measured to the box, not to its centre, so a large piece struck at its edge still counts
        // as near.
        const float distance = Distance(impactPoint, piece->WorldBounds.Nearest(impactPoint));
        if (!nearest || distance < least) nearest = piece, least = distance;
        // With more than 16 in reach, the first ones in the table are taken, not the nearest.
        if (takesAll && distance <= radius && seeds.size() < MostSeeds) seeds.push_back(piece->Index);
    }
    if (seeds.empty() && nearest) seeds.push_back(nearest->Index);
    return seeds;
}

/// The list of what is to fly off is also the queue of those that may pull their neighbours along.
void DestructionController::Schedule(const Vector3& impactPoint, const Vector3& forceDirection) {
    const std::vector<int> seeds = FindSeeds(impactPoint);
    if (seeds.empty()) _eventInProgress = false;
    for (const int seed : seeds) {
        _pieces[seed].visitStamp = _stamp;
        // Seeds are due right now, which lets the ActivateDue call after this one loose them
        // within the same strike.
        if (HasRoom()) _pending.push_back({seed, Clock::Time(), impactPoint, forceDirection, 0});
    }
    if (const int count = int(_pending.size())) OnCascadeStep.Raise(count, count);
    // Pull appends to the list during the loop, so it runs by index and works on a copy of the
    // entry; a reference could dangle when the list grows. With three seeds the first event is (3,
    // 3), and if the first seed pulls two along, the next is (2, 5).
    for (size_t next = 0; next < _pending.size() && HasRoom(); ++next) {
        const PendingActivation from = _pending[next];
        if (from.depth >= maxCascadeDepth) continue;
        const size_t before = _pending.size();
        for (const int neighbor : WayOn(_pieces[from.index])) Pull(neighbor, from);
        const size_t after = _pending.size();
        if (after > before) OnCascadeStep.Raise(int(after - before), int(after));
    }
}

const std::vector<int>& DestructionController::WayOn(const PieceState& from) const {
    // Mixed mode decides once per piece, not per neighbour: with a bias of 0.7, about seven in ten
    // pass the cascade on only upwards.
    const bool goesUp = cascadeMode == CascadeMode::Vertical ||
                        (cascadeMode == CascadeMode::Mixed && Random::Shared().Value() < verticalBias);
    return goesUp ? from.neighborsAbove : from.neighborsAll;
}

/// One that stays may still be pulled along by another neighbour.
void DestructionController::Pull(int index, const PendingActivation& from) {
    PieceState& state = _pieces[index];
    if (!HasRoom() || !state.piece || state.visitStamp == _stamp) return;
    // A failed draw leaves the piece unmarked, so another neighbour may try it again.
    if (Random::Shared().Value() > ChanceToJoin(*state.piece, from.impactPoint)) return;
    state.visitStamp = _stamp;
    // The delay counts from the strike, not from the piece that pulls: with a base of 0.1 and a
    // range of 0.2, pieces of any depth fall due 0.1 to 0.3 later.
    const double time = Clock::Time() + baseDelay + Random::Shared().Value() * randomDelayRange;
    _pending.push_back({index, time, from.impactPoint, from.forceDir, from.depth + 1});
}

float DestructionController::ChanceToJoin(const DestructiblePiece& piece, const Vector3& impactPoint) const {
    if (cascadeMode == CascadeMode::Vertical || !radialFalloffByDistance || radialRadius <= 0.0001f)
        return neighborActivationChance;
    const float distance = Distance(impactPoint, piece.WorldBounds.Nearest(impactPoint));
    // Falls off in a straight line: with a chance of 0.8 and a radius of 4, a piece at distance 1
    // joins with 0.8 * 0.75 = 0.6, and from 4 on the chance is 0.
    return neighborActivationChance * (1 - Clamp01(distance / radialRadius));
}

// The flight. Whoever hears of a piece may reset the structure: the lists are shorter then.

void DestructionController::OnUpdate() {
    ActivateDue();
    FollowActive();
    // If a listener has reset the structure, the flag is already down and OnAllFrozen isn't
    // raised.
    if (!_eventInProgress || !_pending.empty() || !_active.empty()) return;
    _eventInProgress = false;
    OnAllFrozen.Raise();
}

void DestructionController::ActivateDue() {
    // Runs backwards so that erasing an entry doesn't shift those still to be visited.
    for (size_t i = _pending.size(); i-- > 0;) {
        if (i >= _pending.size() || _pending[i].time > Clock::Time()) continue;
        const PendingActivation due = _pending[i];
        // The entry is copied and removed before Activate, whose listeners may empty the list.
        _pending.erase(_pending.begin() + i);
        Activate(due);
    }
}

void DestructionController::Activate(const PendingActivation& due) {
    PieceState& state = _pieces[due.index];
    DestructiblePiece* piece = state.piece;
    Body* body = piece ? piece->Rb : nullptr;
    // A piece that is already loose is left alone; a frozen one is kinematic again and can be
    // loosed by a later strike.
    if (!body || !body->kinematic) return;
    piece->Host()->layer = activeLayer;
    const Vector3 away = piece->WorldBounds.center - due.impactPoint;
    // A small shift away from the impact parts the piece from its neighbours before it starts to
    // collide as a free body.
    if (activationSeparationNudge > 0 && away.Length() > 0.01f)
        piece->SetPosition(piece->Position() + Normalized(away) * activationSeparationNudge);
    body->kinematic = false;
    body->useGravity = useGravityWhenActive;
    body->detectCollisions = true;
    Push(*body, due, away);
    state.activatedAt = Clock::Time();
    state.stillTime = 0;
    _active.push_back(due.index);
    // Raised last, when the piece is already in _active, so a reset by a listener takes it back
    // out.
    OnPieceActivated.Raise(piece->Host());
}

void DestructionController::Push(Body& body, const PendingActivation& due, const Vector3& away) const {
    Vector3 direction = due.forceDir;
    if (direction == Vector3::Zero) direction = away.SquaredLength() > 0.0001f ? Normalized(away) : away;
    if (direction != Vector3::Zero) {  // struck close to its middle, it goes up
        // Normalized after the upward share is added, so the strength stays the same: direction
        // (1, 0, 0) with factor 1 and strength 10 gives about (7.1, 7.1, 0).
        const Vector3 impulse = Normalized(direction + Vector3::Up * impulseUpFactor) * impulseStrength;
        body.AddForceAt(impulse, due.impactPoint, ForceMode::Impulse);
    }
    // An upper limit of 0 or less turns the spin off. A negative lower limit leaves some pieces
    // without it: from -1 to 1, about half.
    if (randomTorqueImpulse.y <= 0) return;
    const float spin = Random::Shared().Range(randomTorqueImpulse.x, randomTorqueImpulse.y);
    if (spin > 0) body.AddTorque(Random::Shared().OnSphere() * spin, ForceMode::Impulse);
}

void DestructionController::FollowActive() {
    for (size_t i = _active.size(); i-- > 0;) {
        if (i >= _active.size()) continue;
        PieceState& state = _pieces[_active[i]];
        const bool isThere = state.piece && state.piece->Rb;
        if (isThere && !HasComeToRest(state)) continue;
        // Removed before Freeze raises OnFrozen, because a listener may clear the list and the
        // position would no longer hold.
        _active.erase(_active.begin() + i);
        if (isThere) Freeze(*state.piece);
    }
}

bool DestructionController::HasComeToRest(PieceState& state) const {
    Body& body = *state.piece->Rb;
    const Vector3 velocity = body.Velocity(), spin = body.Spin();
    const float speed = velocity.Length(), spinSpeed = spin.Length();
    if (clampLinearVelocity > 0 && speed > clampLinearVelocity)
        body.SetVelocity(velocity * (clampLinearVelocity / speed));
    if (clampAngularVelocity > 0 && spinSpeed > clampAngularVelocity)
        body.SetSpin(spin * (clampAngularVelocity / spinSpeed));
    const bool isStill = speed <= minLinearSpeed && spinSpeed <= minAngularSpeed;
    // Any frame with too much motion starts the count again, so a piece at the top of its flight
    // isn't frozen in the air unless it stays slow for the whole time.
    state.stillTime = isStill ? state.stillTime + Clock::FrameTime() : 0;
    // The time limit freezes pieces that never settle; without it one rolling piece would keep the
    // event open.
    return Clock::Time() - state.activatedAt >= maxSimTime || state.stillTime >= stableTimeToFreeze;
}

void DestructionController::Freeze(DestructiblePiece& piece) {
    // Turns the body kinematic where it lies; the original pose is untouched and returns only with
    // ResetPieces.
    piece.Hold();
    piece.Host()->layer = frozenLayer;
    OnFrozen.Raise(piece.Host());
}

ENUM(DestructionController::TriggerMode, CollisionEnter, TriggerEnter, Both, ManualOnly);
ENUM(DestructionController::CascadeMode, Vertical, Radial, Mixed);
ENUM(DestructionController::ImpactSelectionMode, ClosestPieceToPoint, AllPiecesWithinRadius);
ENUM(DestructionController::ColliderPolicy, PreferMeshColliderElseBox, ForceBoxCollider,
     UseExistingOnlyButFallbackToBox);

DESCRIBE(DestructionController, Component) {
    FIELDS(piecesRoot, includeInactiveChildren, colliderPolicy, preferExistingMeshCollider, autoAddColliderIfMissing,
           triggerMode, allowedLayersMask, requireTag, impactSelection, impactRadius, onImpactSfxTab, impactSfxVolume);
    FIELDS(cascadeMode, maxPiecesPerEvent, maxCascadeDepth, baseDelay, randomDelayRange, neighborActivationChance,
           radialRadius, radialFalloffByDistance, verticalBias, neighborExpand, maxNeighborsPerPiece);
    FIELDS(impulseStrength, impulseUpFactor, randomTorqueImpulse, activationSeparationNudge, clampLinearVelocity,
           clampAngularVelocity, useGravityWhenActive, minLinearSpeed, minAngularSpeed, stableTimeToFreeze, maxSimTime,
           activeLayer, frozenLayer);
    // Each of these initializes the structure first if needed, so they can be called before any
    // strike.
    OPERATIONS(ResetPieces, RebuildNeighborsGraph, ValidateSetup);
}
