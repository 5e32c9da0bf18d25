/*
 * Has things taken out one at a time. Each frame either chooses the next unfinished target or
 * treats the present one while the tool is near its spot. A full target is finished and handed to
 * a routine that carries it to the tray; until that ends, blockUpdate holds the whole game still.
 */
#include "game/characters/doctor/DoctorMGSurgery.h"

#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Vibration.h"

using namespace engine;

static constexpr float SpotReach = 2;  ///< metres

void DoctorMGSurgery::OnStart() {
    MiniGameBase::OnStart();
    for (const auto& target : allMiniGameTargets) target->target->SetActive(false);
}

void DoctorMGSurgery::OnUpdate() {
    // While something is carried the base update is skipped as well, so the tool ignores the
    // finger, patience doesn't run and the win after the last thing waits for the tray.
    if (blockUpdate || isEndGame || !miniGameStarded) return;
    MiniGameBase::OnUpdate();
    if (!lastTarget) {
        ChooseNext();
    } else {
        // Nothing here refills the delay, so once it has run out later things react at once.
        defDelay -= Clock::FrameTime();
        if (defDelay > 0) return;
        Extract();
    }
    ShowProgress();
}

void DoctorMGSurgery::ChooseNext() {
    const auto next = std::ranges::find_if(allMiniGameTargets, [](const auto& target) { return !target->done; });
    if (next == allMiniGameTargets.end()) return;
    lastTarget = *next;
    lastTarget->Host()->SetActive(true);
    lastTarget->target->SetActive(true);
}

void DoctorMGSurgery::Extract() {
    const SceneObject& spot = *lastTarget->target;
    const bool isNear = PlanarDistance(spot, *tool) < SpotReach;
    if (toolProgressBar) toolProgressBar->Host()->SetActive(isNear);
    if (!isNear) return;
    PlaceRingAt(spot.Position());
    if (Treat(*lastTarget)) TakeOut();
}

void DoctorMGSurgery::TakeOut() {
    // Keeps the target at hand, since lastTarget is emptied before the method ends.
    const Ref<DoctorMiniGameTarget> taken = lastTarget;
    ElementDone(taken->Position());
    blockUpdate = true;
    if (taken->movableSprite) taken->movableSprite->sortingOrder = toolDefaultSortingLayer - 1;
    // Marks the target done, without which ChooseNext would pick it again.
    taken->PlayFinishAnimations();
    StartRoutine(CarryToTray(taken->movableElement));
    taken->target->SetActive(false);
    lastTarget = nullptr;
    takeThingsAudio->PlayRandom();
    OnDoneEvent.Raise();
    Vibration::PlayMediumVibe();
    for (const auto& tween : animatonsOnEndAction) tween->Enable();
}

Routine DoctorMGSurgery::CarryToTray(Ref<SceneObject> item) {
    co_await Seconds(0.2);
    // The tool hangs on the item, so gliding the item takes the tool along.
    tool->SetParent(item);
    const Vector3 a = minPosStuff->Position(), b = maxPosStuff->Position();
    Random& random = Random::Shared();
    const float x = random.Range(a.x, b.x), y = random.Range(a.y, b.y);
    MoveTo(item, {x, y, item->Position().z}, 0.35f);
    // Longer than the glide's 0.35 seconds, so that the item can arrive before the tool is let go.
    co_await Seconds(0.4);
    tool->SetParent(Host());
    blockUpdate = false;
}

void DoctorMGSurgery::ShowProgress() const {
    // Between two things Progress keeps its last value, while the ring goes back to zero.
    if (lastTarget) Progress = lastTarget->progress;
    ShowOnRing(lastTarget ? lastTarget->progress : 0);
}

void DoctorMGSurgery::MoveTo(SceneObject* node, const Vector3& endPos, float duration) {
    StartRoutine(Glide(node, endPos, duration, Space::World));
}

void DoctorMGSurgery::MiniGameWin() {
    // The base call sets isWin, so the check comes first; a repeated win would otherwise shift the
    // node by the offset again.
    if (!isWin && moveOnWinTran) MoveTo(moveOnWinTran, moveOnWinTran->Position() + moveOnWinOffset, 2);
    MiniGameBase::MiniGameWin();
}

DESCRIBE(DoctorMGSurgery, MiniGameBase) {
    FIELDS(animatonsOnEndAction, takeThingsAudio, defDelay, toolDefaultSortingLayer, minPosStuff, maxPosStuff,
           moveOnWinTran, moveOnWinOffset);
}
