/*
 * Builds the goal figure from a resource named after a character and lets it react to the win of
 * st. The figure is made in OnStart and replaced whenever the selected car changes. The win starts
 * a routine that bursts particles at hitTarget and plays the hit clip. Burst and PlayHit are
 * static and keep no state, so VillainTrigger uses them too.
 */
#include "game/level/goals/VillainContainer.h"

#include "engine/math/Random.h"
#include "engine/storage/Resources.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/goals/VillainTrigger.h"

using namespace engine;

void VillainContainer::OnCreate() {
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &VillainContainer::CarSelected);
}

void VillainContainer::OnStart() {
    if (st) st->sceneWinEvent.Subscribe(this, &VillainContainer::St_sceneWinEvent);
    InstantiateVillainTarget();
}

void VillainContainer::InstantiateVillainTarget() {
    static constexpr const char* Villain = "Villain";
    if (instaniatedTarget) Destroy(instaniatedTarget);
    // Both references are cleared before the search, so a missing resource leaves no figure and
    // PlayHit does nothing.
    instaniatedTarget = nullptr;
    villainAnim = nullptr;
    auto* roster = NewCarCounterManager::Instance();
    auto* levels = LevelSelectController::Instance();
    // The level's forcedHero is used only when roster and levels both exist and the villain is
    // selected; otherwise the figure is the villain.
    const bool isVillain = roster && levels && roster->SelectedCarSettings().name == Villain;
    const std::string figure = isVillain ? levels->CurrentSelectedLevel().forcedHero : Villain;
    const std::string path = "Cars/Villain targets/" + figure;
    auto* original = Resources::Find<SceneObject>(path);
    if (!original) return Log::Error("There is no figure " + path);
    instaniatedTarget = Copy(original, Host());
    instaniatedTarget->SetLocalPose({}, {});
    instaniatedTarget->SetLocalScale(Vector3::One * scale);
    villainAnim = instaniatedTarget->Get<ClipPlayer>();
}

void VillainContainer::St_sceneWinEvent(SceneObject*) {
    // The reaction is a routine because it waits for the end of the frame.
    StartRoutine(St_sceneWinEventCoro(), "St_sceneWinEventCoro");
}

Routine VillainContainer::St_sceneWinEventCoro() {
    co_await EndOfFrame();
    // At the defaults, scale 1 and particleScale 1.3, the size is 1 / 2.5 * 1.3 * 1.3 = 0.676. The
    // figure is read after the wait, so one swapped in meanwhile plays the clip.
    Burst(hitParticles, hitTarget, scale / 2.5f * 1.3f * particleScale);
    PlayHit(villainAnim);
}

void VillainContainer::Burst(const Refs<SceneObject>& templates, const SceneObject* place, float size) {
    if (templates.empty() || !place) return;
    SceneObject* original = templates[Random::Shared().Range(0, int(templates.size()))];
    // An empty entry in the list may be drawn, and then nothing appears.
    if (original) CopyAt(original, place->Position())->SetLocalScale(Vector3::One * size);
}

void VillainContainer::PlayHit(ClipPlayer* figure) {
    ClipState* hit = figure ? figure->State("hit") : nullptr;
    // A figure without a "hit" clip is left as it is.
    if (!hit) return;
    hit->speed = ClipPlayer::RealTimeSpeed(0.25f);
    figure->Play("hit");
}

DESCRIBE(VillainContainer, Component) {
    FIELDS(hitTarget, hitParticles, st, scale, particleScale);
}
