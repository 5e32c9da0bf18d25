/*
 * Adds a living face to the treatment game: a routine blinks the eyelids without end, and each
 * frame the pupils are placed by the tool's local position.
 */
#include "game/characters/doctor/DoctorMGPicking.h"

#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"

using namespace engine;

void DoctorMGPicking::ShowMiniGame() {
    TreatmentGame::ShowMiniGame();
    if (eyelids) StartRoutine(Blink());
}

Routine DoctorMGPicking::Blink() {
    while (true) {
        eyelids->SetActive(true);
        // The lids stay closed for a quarter of a second at most, but open for up to 2.5 seconds.
        co_await Seconds(Random::Shared().Range(0.13f, 0.25f));
        eyelids->SetActive(false);
        co_await Seconds(Random::Shared().Range(0.13f, 2.5f));
    }
}

void DoctorMGPicking::OnUpdate() {
    if (eyes) LookAtTool();
    TreatmentGame::OnUpdate();
}

void DoctorMGPicking::LookAtTool() const {
    const Vector3& place = tool->LocalPosition();
    const float side = eyeMovementFactor, height = 0.8f * eyeMovementFactor;
    // A tool at local x 2.5 gives 2.5 / 5 + 0.5 = 1, the full way to one side; upwards it takes y
    // 10, for 0.8 of that way.
    eyes->SetLocalPosition(
        {Lerp(-side, side, place.x / 5 + 0.5f), Lerp(-height, height, (place.y / 10 + 1) * 0.5f), 0});
}

void DoctorMGPicking::PickedUp(DoctorMiniGameTarget& target) {
    // The target needs the duration to decide whether its clips can follow the treatment.
    target.BeginAnimations(currActionTime);
}

void DoctorMGPicking::ShowProgress() {
    Progress = CurrentProgress();
    TreatmentGame::ShowProgress();
}

DESCRIBE(DoctorMGPicking, TreatmentGame) {
    FIELDS(eyelids, eyes, eyeMovementFactor);
}
