/*
 * Idles with random clips or, with useMoveAnim, matches a walk clip to its body's speed until a
 * releaser touches it. Trigger and contact hits take the same path through Free to the event.
 */
#include "game/level/animation/Sheep.h"

#include "engine/math/Random.h"
#include "engine/physics/Contact.h"

using namespace engine;

Routine Sheep::Begin() {
    anim = Get<ClipPlayer>();
    FindOwnBody();
    // A walking sheep keeps its body as the scene set it, since its speed drives the clip.
    if (!useMoveAnim) Hold();
    co_await Seconds(Random::Shared().Range(0.0f, 1.1f));
    anim->Play();
}

void Sheep::OnUpdate() {
    const float speed = useMoveAnim && rigid ? rigid->Velocity().Length() : 0;
    if (speed <= 0) {
        if (!anim->IsPlaying()) PlayRandom();
        return;
    }
    if (!anim->IsPlaying()) anim->Play(moveAnimName);
    // At the default factor 100, 0.02 m/s plays the clip at speed 2.
    if (ClipState* walk = anim->State(moveAnimName)) walk->speed = speed * moveAnimSpeedFactor;
}

void Sheep::OnTriggerEnter(Collider& other) {
    if (!IsReleaser(other)) return;
    Free();
    OnTrigger.Raise();
}

void Sheep::OnContactEnter(const Contact& contact) {
    OnTriggerEnter(*contact.other);
}

DESCRIBE(Sheep, Component) {
    FIELDS(OnTrigger, useMoveAnim, moveAnimName, moveAnimSpeedFactor, animationsNames);
}
