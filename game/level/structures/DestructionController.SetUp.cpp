/*
 * Builds the table of pieces and puts the structure back together after a collapse. On first use
 * the hierarchy is walked and each object with a renderer or collider becomes a piece; then body,
 * bounds and shape are prepared, and the neighbour lists are derived from the bounds. The cascade
 * relies on a piece's Index being its place in _pieces.
 */
#include "game/level/structures/DestructionController.h"
#include "engine/render/Renderer.h"
#include "game/level/structures/DestructiblePiece.h"

using namespace engine;

/// A box around what is seen of the piece, in place of its mesh.
static Collider* FitBox(const DestructiblePiece& piece) {
    SceneObject& object = *piece.Host();
    const Bounds& world = piece.WorldBounds;
    Bounds own{object.PointToLocal(world.center), {}};
    for (int corner = 0; corner < 8; ++corner) {
        // The three bits of the number pick the sides: corner 5 is binary 101 and gives (1, -1,
        // 1). All eight are needed because a rotated piece sees the world box at an angle, so its
        // own box may come out larger than the mesh.
        const Vector3 side(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, corner & 4 ? 1 : -1);
        own.Include(object.PointToLocal(world.center + world.extents * side));
    }
    // The mesh shape is switched off so that it doesn't collide along with the box.
    if (auto* mesh = object.Get<MeshCollider>()) mesh->SetEnabled(false);
    auto* box = object.GetOrAdd<BoxCollider>();
    box->centre = own.center;
    box->size = own.Size();
    box->SetEnabled(true);
    return box;
}

// The structure

void DestructionController::InitializeIfNeeded() {
    if (_initialized) return;
    // Set before the work starts, because ValidateSetup and RebuildNeighborsGraph call back into
    // this method and would otherwise recurse without end.
    _initialized = true;
    Collect(*Root());
    ValidateSetup();
    OnInitialized.Raise(int(_pieces.size()));
}

void DestructionController::Collect(const SceneObject& holder) {
    for (SceneObject* object : holder.Children()) {
        // Skips the object together with everything below it.
        if (!object->IsActiveSelf() && !includeInactiveChildren) continue;
        if (object->Get<Renderer>() || object->Get<Collider>()) {
            auto* piece = object->GetOrAdd<DestructiblePiece>();
            piece->Controller = this;
            piece->Index = int(_pieces.size());
            _pieces.push_back({piece});
        }
        // Goes on below a piece too, so nested objects become pieces of their own.
        Collect(*object);
    }
}

void DestructionController::ValidateSetup() {
    InitializeIfNeeded();
    for (PieceState& state : _pieces)
        if (state.piece) SetUp(state);
    RebuildNeighborsGraph();
}

void DestructionController::SetUp(PieceState& state) const {
    DestructiblePiece& piece = *state.piece;
    const bool hasFlown = state.activatedAt >= 0;  // where it lies now isn't its place
    // A recorded layer other than 0 means that the pose was taken before and is kept.
    if (piece.InitialLayer == 0 && !hasFlown) piece.CapturePose();
    piece.Rb = piece.Host()->GetOrAdd<Body>();
    piece.Rb->kinematic = piece.Rb->detectCollisions = true;
    piece.Rb->useGravity = false;
    piece.Rb->interpolation = Interpolation::None;
    piece.Rb->detection = Detection::Discrete;
    piece.Rb->frozen = Freeze::None;
    // Has to come before PrepareShape, which fits the box to these bounds.
    piece.Measure();
    piece.Col = PrepareShape(piece);
}

Collider* DestructionController::PrepareShape(const DestructiblePiece& piece) const {
    if (colliderPolicy == ColliderPolicy::ForceBoxCollider) return FitBox(piece);
    auto* shape = piece.Get<Collider>();
    if (!shape) return autoAddColliderIfMissing ? FitBox(piece) : nullptr;
    if (colliderPolicy == ColliderPolicy::UseExistingOnlyButFallbackToBox) return shape;
    auto* mesh = dynamic_cast<MeshCollider*>(shape);
    // A moving body needs a convex mesh; where the mesh can't be made convex, a box takes its
    // place.
    const bool cantMove = mesh && preferExistingMeshCollider && !mesh->TryMakeConvex();
    return cantMove ? FitBox(piece) : shape;
}

void DestructionController::MeasurePieces() {
    for (const PieceState& state : _pieces)
        if (state.piece) state.piece->Measure();
}

void DestructionController::RebuildNeighborsGraph() {
    InitializeIfNeeded();
    MeasurePieces();
    for (PieceState& state : _pieces) FindNeighbors(state);
}

void DestructionController::FindNeighbors(PieceState& state) const {
    state.neighborsAll.clear();
    state.neighborsAbove.clear();
    if (!state.piece) return;
    const auto add = [&](std::vector<int>& list, int index) {
        // Each list is capped by itself and fills in table order, not by distance.
        if (int(list.size()) < maxNeighborsPerPiece) list.push_back(index);
    };
    Bounds reach = state.piece->WorldBounds;
    const float height = reach.center.y;
    // Growing one box by twice the margin equals growing both by it: with 0.05, pieces up to 0.1
    // apart count as neighbours.
    reach.extents += Vector3::One * (neighborExpand * 2);  // of both
    for (const PieceState& other : _pieces) {
        const DestructiblePiece* piece = other.piece;
        if (!piece || piece == state.piece || !reach.Overlaps(piece->WorldBounds)) continue;
        add(state.neighborsAll, piece->Index);
        if (piece->WorldBounds.center.y > height) add(state.neighborsAbove, piece->Index);
    }
}

void DestructionController::ResetPieces() {
    InitializeIfNeeded();
    // Emptying the lists and the flag ends a running event without OnAllFrozen, and the structure
    // can be struck again at once.
    _pending.clear();
    _active.clear();
    _eventInProgress = false;
    for (PieceState& state : _pieces) {
        // A negative time tells SetUp that the piece stands in its place.
        state.activatedAt = -999;
        state.stillTime = 0;
        if (!state.piece) continue;
        state.piece->RestorePose();
        state.piece->Hold();
        if (state.piece->Rb) state.piece->Rb->detectCollisions = true;
        if (state.piece->Col) state.piece->Col->SetEnabled(true);
    }
    // Only now are all pieces back, including parents that carry others, so the bounds are right.
    MeasurePieces();
    OnReset.Raise();
}
