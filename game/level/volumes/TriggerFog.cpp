/*
 * Fades the fog's start and end to this volume's distances when the car layer enters. The fade is
 * a routine on one host volume, which TriggerFogManager holds for all of them, so a new fade stops
 * the one running there and goes on from the fog's present state.
 */
#include "game/level/volumes/TriggerFog.h"

#include "engine/render/SceneLook.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void TriggerFog::TriggerFogManager::Init(TriggerFog* host) {
    if (!corutineObject) corutineObject = host;
}

void TriggerFog::TriggerFogManager::DoFogAnim(Vector2 startEnd, float speed) {
    TriggerFog* host = corutineObject;
    if (!host) return;
    host->StopRoutine(FogAnimCorName);
    host->StartRoutine(host->FogAnimCor({startEnd, speed}), FogAnimCorName);
}

void TriggerFog::OnCreate() {
    coll = Get<Collider>();
    TriggerFogManager::Init(this);
}

void TriggerFog::OnDestroy() {
    // Other volumes must not clear a host that is still in use.
    if (TriggerFogManager::corutineObject == this) TriggerFogManager::Deinit();
}

void TriggerFog::OnTriggerEnter(Collider& other) {
    if (fogTriggered || !IsOnCarLayer(other)) return;
    // A collider whose object has no parent starts no fade. The pair is ignored from then on, and
    // fogTriggered stays false for a later entry.
    if (coll && !other.Host()->Parent()) return Collider::IgnorePair(coll, &other);
    fogTriggered = true;
    TriggerFogManager::Init(this);  // the former host may be gone with its level
    TriggerFogManager::DoFogAnim(fogAnimStartEnd, fogAnimSpeed);
}

Routine TriggerFog::FogAnimCor(FogAnimParams target) {
    const float start = target.fogAnimStartEnd.x, end = target.fogAnimStartEnd.y;
    const float half = (end - start) * 0.5f;
    const auto isNear = [](float a, float b) { return std::fabs(a - b) <= 0.005f; };
    while (true) {
        SceneLook::FogLook& fog = SceneLook::Current().fog;
        // At speed 4 a step of 0.02 seconds closes 8% of the remaining gap.
        const float share = Clock::StepTime() * target.fogAnimSpeed;
        fog.start = Lerp(fog.start, start, share);
        // The end stays at least half the target gap beyond the start: for 30 and 100 that is 35
        // metres, so the two cannot cross on the way.
        fog.end = std::max(Lerp(fog.end, end, share), fog.start + half);
        // Lerp with a small share only comes nearer, so the fade needs a tolerance to end.
        if (isNear(fog.start, start) && isNear(fog.end, end)) co_return;
        co_await PhysicsStep();
    }
}

DESCRIBE(TriggerFog, Component) {
    FIELDS(fogAnimSpeed, fogAnimStartEnd);
}
