#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/level/Refs.h"

/// The prepared pieces of a thing that bursts: the direct children of a holder, each with a body and a shape.
struct ShatterPieces {
    Refs<engine::Body> shatterRigids;
    Refs<engine::Collider> shatterMeshs;  ///< of the same piece at the same place

    void Collect(const engine::SceneObject& holder);
    /// Still volumes, or solid things that fall.
    void SetLoose(bool loose) const;
};

/// Along the way of what hit, every other body is blown away.
void BlastAhead(engine::Body& hitRigid, float force, float radius);
