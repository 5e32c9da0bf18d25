/*
 * Plays background animations in endless loops that begin when the run starts, provided the object
 * is active at that moment. The train and the plane wait first and then start their clip, so
 * neither appears at once. The plane also shows its renderer just for the length of a pass. The
 * arena flashes switch hidden children on and off one after another.
 */
#include "game/level/scenery/PassingScenery.h"

#include "engine/math/Random.h"
#include "game/level/DefaultClip.h"
#include "game/level/RunStart.h"

using namespace engine;

static void SetSpeed(ClipPlayer& anim, float speed) {
    if (ClipState* clip = anim.State("Anim")) clip->speed = speed;
}

void TrainAnim::OnStart() {
    anim = Get<ClipPlayer>();
    AtRunStart(this, &TrainAnim::HandleGameplayStart);
}

void TrainAnim::HandleGameplayStart() {
    if (Host()->IsActive()) StartRoutine(AnimLoop(), "AnimLoop");
}

Routine TrainAnim::AnimLoop() {
    while (true) {
        // With a clip length of 5 the train starts 8 to 15 seconds after the previous start.
        co_await Seconds(Random::Shared().Range(3.0f, 10.0f) + DefaultLength(*anim));
        StartAnim();
    }
}

void TrainAnim::StartAnim() {
    SetSpeed(*anim, Random::Shared().Range(0.5f, 1.0f));
    anim->Play();
}

void PlaneAnim::OnStart() {
    anim = Get<ClipPlayer>();
    rend = Below<Renderer>();
    SetSpeed(*anim, 0.66f);
    // Hidden until the first pass, since the plane would otherwise stand in the scene while
    // AnimLoop waits.
    rend->SetEnabled(false);
    AtRunStart(this, &PlaneAnim::HandleGameplayStart);
}

void PlaneAnim::HandleGameplayStart() {
    // Decided once per run start: attempts 3, 6 and 9 get a plane, 4 and 5 don't.
    if (Host()->IsActive() && GameManager::Instance()->AttemptsCounter() % 3 == 0) StartRoutine(AnimLoop(), "AnimLoop");
}

Routine PlaneAnim::AnimLoop() {
    while (true) {
        co_await Seconds(Random::Shared().Range(0.0f, 2.0f) + DefaultLength(*anim));
        StartAnim();
    }
}

void PlaneAnim::StartAnim() {
    rend->SetEnabled(true);
    Host()->SetLocalAngles({0, Random::Shared().Range(0.0f, 275.0f), 0});
    // Runs beside AnimLoop, which waits at least this same length before the next pass.
    StartRoutine(DisableRenderer(DefaultLength(*anim)), "DisableRenderer");
    anim->Play();
}

Routine PlaneAnim::DisableRenderer(float delay) {
    co_await Seconds(delay);
    rend->SetEnabled(false);
}

void ArenaFlashes::OnStart() {
    for (SceneObject* child : Host()->Children()) {
        childsObjs.push_back(child);
        child->SetActive(false);
    }
    AtRunStart(this, &ArenaFlashes::HandleGameplayStart);
}

void ArenaFlashes::HandleGameplayStart() {
    // AnimCor picks an index from the list, so it must not start on an empty one.
    if (Host()->IsActive() && !childsObjs.empty()) StartRoutine(AnimCor(), "AnimCor");
}

Routine ArenaFlashes::AnimCor() {
    while (true) {
        // The next flash follows without a gap, and the same child may be picked twice running.
        const Ref<SceneObject> flash = childsObjs[Random::Shared().Range(0, int(childsObjs.size()))];
        flash->SetActive(true);
        co_await Seconds(flashInterval);
        flash->SetActive(false);
    }
}

DESCRIBE(TrainAnim, Component) {}
DESCRIBE(PlaneAnim, Component) {}
DESCRIBE(ArenaFlashes, Component) {
    FIELDS(flashInterval);
}
