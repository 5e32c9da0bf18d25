/*
 * Moves swallowed objects to an end point through a pool of holders made in advance. A subclass
 * calls MakeHolders first, then Swallow for the first body, and sets isShreddingEnabled itself;
 * until then ShreddIt and OnUpdate do nothing. OnUpdate slides and squashes the busy holders, and
 * the subclass decides when one has arrived.
 */
#include "game/level/goals/Shredder.h"

using namespace engine;

void Shredder::MakeHolders() {
    for (int i = 0; i < shredderObjectCount; ++i) {
        SceneObject* holder = SceneObject::Create("Holder", Host()->Parent());
        holder->SetLocalPose({}, {});
        shredderParents.emplace_back(holder);
    }
    isShreddingParent.assign(shredderParents.size(), false);
    isShreddingEnabled = false;
}

void Shredder::Swallow(Body& first) {
    Hang(*first.Host(), 0);
}

void Shredder::ShreddIt(Collider& other) {
    // The count starts at 1 because holder 0 is reserved, so 21 holders take 20 loose objects.
    if (!isShreddingEnabled || currentShreddingCount >= shredderObjectCount) return;
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySoundIfCan(SfxManager::ClipType::shredderHit1, 1, 1);
    if (Body* body = other.AttachedBody()) {
        body->kinematic = true;
        body->useGravity = false;
    }
    // A disabled collider raises no further trigger events, so OnTriggerStay cannot hang the same
    // object twice.
    other.SetEnabled(false);
    Hang(*other.Host(), currentShreddingCount++);
}

void Shredder::Hang(SceneObject& object, int holder) {
    // The holder goes to the object first, so clearing the object's local position afterwards does
    // not make it jump.
    shredderParents[holder]->SetPosition(object.Position());
    object.SetParent(shredderParents[holder]);
    object.SetLocalPosition({});
    isShreddingParent[holder] = true;
}

void Shredder::OnUpdate() {
    if (!isShreddingEnabled || !shredderEndPosition) return;
    const float time = Clock::FrameTime();
    const Vector3 end = shredderEndPosition->LocalPosition();
    for (int i = 0; i < int(shredderParents.size()); ++i) {
        SceneObject* holder = shredderParents[i];
        if (!isShreddingParent[i] || !holder) continue;
        Vector3 place = holder->LocalPosition();
        // Each step covers a share of what is left: at speed 2 and a frame of 0.02 s, 4 %. The
        // rest only shrinks, hence the tolerance in HasArrived.
        for (int axis = 0; axis < 3; ++axis) place[axis] = Lerp(place[axis], end[axis], time * shredderPosSpeed[axis]);
        const Vector3 scale = Lerp(holder->LocalScale(), shredderEndScale, time * shredderScaleSpeed);
        holder->SetLocalPosition(place);
        holder->SetLocalScale(scale);
        if (!HasArrived(Distance(place, end), scale)) continue;
        isShreddingParent[i] = false;
        HolderStopped(i);
    }
}
