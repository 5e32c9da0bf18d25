/*
 * Switches a figure between clips and physics for the classes built on it. They set anim
 * themselves and call FindOwnBody before Hold, because Hold and Free silently skip a missing body
 * or collider. Free undoes Hold when a hit comes.
 */
#include "game/level/animation/AnimatedFigure.h"

#include "engine/math/Random.h"
#include "game/level/props/AffectOnKinematicRigids.h"

using namespace engine;

void AnimatedFigure::FindOwnBody() {
    rigid = Get<Body>();
    coll = Get<Collider>();
}

void AnimatedFigure::Hold() const {
    if (rigid) rigid->kinematic = true;
    if (coll) coll->isTrigger = true;
}

void AnimatedFigure::Free() {
    SetEnabled(false);
    StopRoutines();  // no clip that is still to come may hold it again
    anim->Stop();
    if (rigid) rigid->kinematic = false;
    if (coll) coll->isTrigger = false;
}

void AnimatedFigure::PlayRandom(const std::string& defaultName) const {
    const int count = int(animationsNames.size());
    // The index stays valid only if Range leaves out its upper bound.
    anim->Play(count > 0 ? animationsNames[Random::Shared().Range(0, count)] : defaultName);
}

bool AnimatedFigure::IsReleaser(const Collider& other) {
    return other.Host()->Get<AffectOnKinematicRigids>();
}
