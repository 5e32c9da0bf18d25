/*
 * Places a mark at the best distance once the vehicle has covered some way, then raises one event
 * when the current distance exceeds it. Stand runs a single time, and if it leaves the mark
 * hidden, no event follows.
 */
#include "game/level/goals/RecordMark.h"

#include "game/core/flow/GameManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/DistanceManager.h"

using namespace engine;

void RecordMark::OnUpdate() {
    const RearWheelDrive* vehicle = GameManager::inGameplay && !isPassed ? CurrentVehicle() : nullptr;
    if (!vehicle || !vehicle->distanceManager || vehicle->currentDistanceFloat <= 0) return;
    // The distance run so far leads back to the jump: at z 130 after 30 metres it was at 100, so a
    // best of 80 stands at 180.
    if (!stands) Stand(vehicle->RunnerPosition().z - vehicle->currentDistanceFloat);
    if (!shown || !shown->IsActive() || vehicle->distanceManager->currentDistance <= best) return;
    isPassed = true;
    OnPassedEvent.Raise();
}

void RecordMark::Stand(float jumpPlace) {
    stands = true;
    best = ResultScreenManager::BestScore();
    auto* results = ResultScreenManager::Instance();
    constexpr float goalWay = 14;  // metres
    const float place = jumpPlace + float(best), goal = results ? results->endPos() : 0;
    // A goal position of 0 or less counts as unknown and hides nothing.
    if (!shown || best <= 0 || (goal > 0 && place > goal - goalWay)) return;
    SetPosition({Position().x, Position().y, place});
    if (metresText) metresText->text = std::to_string(best) + " m";
    shown->SetActive(true);
}

DESCRIBE(RecordMark, Component) {
    FIELDS(shown, metresText, OnPassedEvent);
}
