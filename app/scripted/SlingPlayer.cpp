#include "app/scripted/SlingPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/live_ops/LiveOpsResultScreenController.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/slingshot/SceneCar2D.h"

using namespace engine;

namespace scripted {

static void Pause(double seconds) {
    Wait([] { return false; }, seconds);
}

static Vector2 Pixel(const Vector3& place) {
    return Camera::Main()->WorldToScreen(place).XY();
}

/// Whether a car waits for the finger.
static bool IsCarReady() {
    PutOffOffers();
    const auto* sling = SlingshotController::Instance();
    const bool isWaiting = Clock::TimeScale() == 0;  // for a video to end
    if (!sling || sling->blockInput || isWaiting || !GameManager::Instance()->IsInited) return false;
    const CarSlingshotController* car = sling->currentCarOnSlingshot;
    return car && !car->afterJump && car->CheckVelocity();
}

static bool IsPayReady() {
    return Ready("Get") != nullptr;
}

/// Of the nearest car that still stands.
static float TargetDistance() {
    float nearest = 1000;
    for (const SceneCar2D* target : FindAll<SceneCar2D>())
        if (!target->IsDestroyed()) nearest = std::min(nearest, target->Position().x);
    return nearest;
}

/// Pulls halfway down and lets go. False when the shot never ends.
bool SlingPlayer::Shoot() {
    constexpr double longestShot = 60;
    const auto* sling = SlingshotController::Instance();
    const Ref<CarSlingshotController> car = sling->currentCarOnSlingshot;
    const float target = TargetDistance();
    Touch(Pixel(car->Position()));
    Frame();
    Touch(Pixel(sling->Position() - Normalized(Vector3(1, 1)) * pull));
    Pause(0.2);
    Release();
    // Won by what was still falling, or the finger met a button and opened a page.
    if (car && !car->afterJump) return Wait([] { return IsPayReady() || IsCarReady(); });
    Wait([&] { return !car || !car->itsFirstHit || IsPayReady(); }, longestShot);
    const float hit = car ? std::max(car->Position().x, 1.0f) : target;
    pull = Clamp(pull * Clamp(std::sqrt(target / hit), 0.8f, 1.2f), 3.0f, 14.0f);
    return Wait([] { return IsCarReady() || IsPayReady(); }, longestShot);
}

bool SlingPlayer::PlayRun() {
    if (!Wait(IsCarReady)) return false;
    constexpr double longestSlide = 3;
    const auto isMenuThere = [] {
        PutOffOffers();  // one may come later than the car
        return Ready("Engine") != nullptr;
    };
    Wait(isMenuThere, longestSlide);
    BuyUpgrades();
    if (!Wait(IsCarReady)) return false;
    Pause(1);  // a notice slides out
    while (!IsPayReady())
        if (!Shoot()) return false;

    const LiveOpsManager& missions = *LiveOpsManager::Instance();
    const int mission = missions.currentMissionIndex + 1;
    const bool isWon = missions.win;
    isLevelDone = missions.allMissionsDone;
    if (!Collect(*Ready("Get"), LiveOpsResultScreenController::Instance()->totalGetReward, IsCarReady)) return false;
    Report("mission %d  %s", mission, isWon ? "won" : "lost");
    return true;
}

}  // namespace scripted
