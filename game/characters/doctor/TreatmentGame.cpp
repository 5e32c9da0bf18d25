/*
 * Lets one tool treat several targets at once. Each frame, after the base update, the sweep drops
 * lost targets from currTargets, picks up those within reach and treats the ones held, paying for
 * each that gets finished.
 */
#include "game/characters/doctor/TreatmentGame.h"

#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

// Above 1 so that a target at the edge doesn't flicker in and out: with a reach of 1 it is picked
// up below 1 and lost beyond 1.6.
static constexpr float LetGoFactor = 1.6f;  ///< times the reach of the tool

static bool CanBeTreated(const DoctorMiniGameTarget& target) {
    return !target.done && target.Host()->IsActive();
}

void TreatmentGame::OnUpdate() {
    if (!miniGameStarded) return;
    MiniGameBase::OnUpdate();
    SweepTargets();
}

void TreatmentGame::SweepTargets() {
    // Comes first, as the treatment below dereferences the entries without a null check.
    std::erase_if(currTargets, [this](const auto& target) { return IsLost(target); });
    if (!isDuring) return;
    PickUpTargets();
    if (!allowTimeFlow || isEndGame) return;
    TreatTargets();
    ShowProgress();
}

float TreatmentGame::DistanceToTool(const DoctorMiniGameTarget& target) const {
    return PlanarDistance(*target.Host(), *tool);
}

bool TreatmentGame::IsLost(const DoctorMiniGameTarget* target) const {
    return !target || !CanBeTreated(*target) || DistanceToTool(*target) > currRadius * LetGoFactor;
}

/// In one frame each one must lie nearer than the one before it.
void TreatmentGame::PickUpTargets() {
    // Starts afresh each frame. Distances of 0.8, 0.5 and 0.6 in list order pick up the first two;
    // the third follows in the next frame, when held targets no longer lower the limit.
    float dist = std::numeric_limits<float>::max();
    for (const auto& target : allMiniGameTargets) {
        const float newDist = DistanceToTool(*target);
        if (newDist >= currRadius || newDist > dist || !CanBeTreated(*target) ||
            std::ranges::find(currTargets, target) != currTargets.end())
            continue;
        dist = newDist;
        currTargets.push_back(target);
        lastTarget = target;
        allowTimeFlow = true;
        PickedUp(*target);
    }
}

void TreatmentGame::TreatTargets() {
    for (const auto& target : currTargets) {
        if (!Treat(*target)) continue;
        ElementDone(target->Position());
        target->PlayFinishAnimations();
        OnDoneEvent.Raise();
    }
}

// Inactive targets are listed too, since CanBeTreated checks activity each time and they may be
// switched on later.
void TreatmentGame::GetGameTargets() {
    allMiniGameTargets.clear();
    for (DoctorMiniGameTarget* target : AllBelow<DoctorMiniGameTarget>(Inactive::Include))
        allMiniGameTargets.push_back(target);
}

void TreatmentGame::DisableTargets() {
    GetGameTargets();
    HideMask();
}

void TreatmentGame::ShowTreated(bool on) const {
    for (const auto& target : allMiniGameTargets) SetAllActive(target->objectsToEnable, on);
}

void TreatmentGame::ToggleMarker() {
    // Drawn once for all, so the markers are either all on or all off.
    const bool on = Random::Shared().Value() < 0.5f;
    for (const auto& target : allMiniGameTargets)
        if (target->marker) target->marker->SetActive(on);
}

DESCRIBE(TreatmentGame, MiniGameBase) {
    OPERATIONS(GetGameTargets, DisableTargets, ShowMask, HideMask, ToggleMarker);
}
