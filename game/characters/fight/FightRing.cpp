/*
 * After the frame's updates, both fighters get one shared shift that draws the midpoint between
 * them towards this object, then each is clamped to a square around it.
 */
#include "game/characters/fight/FightRing.h"

#include "engine/core/Clock.h"
#include "game/characters/fight/FighterController.h"

using namespace engine;

void FightRing::OnLateUpdate() {
    if (!player) player = FighterController::FindPlayer();
    if (!player || !player->targetOpponent) return;
    FighterController& rival = *player->targetOpponent;
    const Vector3 way = Position() - (player->Position() + rival.Position()) / 2;
    // At 0.4 and a frame of 0.02 s this covers 0.8 % of the way; height stays out of it.
    const Vector3 shift = Vector3(way.x, 0, way.z) * Clamp01(leadBack * Clock::FrameTime());
    // The shift is fixed before either moves, so their spacing changes only where a clamp cuts in.
    Hold(*player, shift);
    Hold(rival, shift);
}

void FightRing::Hold(FighterController& fighter, const Vector3& shift) const {
    if (fighter.physicRagdollEnabled) return;
    const Vector3 middle = Position(), place = fighter.Position() + shift;
    fighter.Host()->SetPosition({Clamp(place.x, middle.x - reach, middle.x + reach), place.y,
                                 Clamp(place.z, middle.z - reach, middle.z + reach)});
}

DESCRIBE(FightRing, Component) {
    FIELDS(reach, leadBack);
}
