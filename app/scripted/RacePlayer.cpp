#include "app/scripted/RacePlayer.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/racing/rider/OpponentBackwardsAnimController.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/triggers/SlowDownTrigger.h"

using namespace engine;

namespace scripted {

/// Places on the road, x to the right of its middle and z ahead.
using Places = std::vector<Vector3>;

template <class T>
static void AddAhead(Places& places, const SceneObject& road) {
    constexpr float sight = 28;  // metres
    for (const T* thing : FindAll<T>()) {
        const Vector3 place = road.PointToLocal(thing->Position());
        if (thing->IsEnabled() && place.z > 0 && place.z < sight && std::abs(place.y) < 3) places.push_back(place);
    }
}

/// The lane with the most room that is nearest to where the kart is.
static float FreeLane(const Places& obstacles, float range, float now) {
    constexpr float width = 3.4f;  // of a kart and an obstacle
    float best = now, lowest = 1e9f;
    for (int lane = -8; lane <= 8; ++lane) {
        const float x = range * float(lane) / 8;
        float cost = std::abs(x - now) * 0.1f + std::abs(x) * 0.12f;
        for (const Vector3& obstacle : obstacles) cost += std::max(0.0f, width - std::abs(obstacle.x - x)) * 10;
        if (cost < lowest) lowest = cost, best = x;
    }
    return best;
}

static float WayRound(const SceneObject& road, const TransformMoveOnInput& steering) {
    Places obstacles;
    AddAhead<SlowDownTrigger>(obstacles, road);
    AddAhead<JumpTrigger>(obstacles, road);
    AddAhead<OpponentBackwardsAnimController>(obstacles, road);
    return FreeLane(obstacles, steering.moveRangeMinMax, steering.Host()->LocalPosition().x);
}

void RacePlayer::Prepare() {
    BuyUpgrades();
    looks = !looks;
    pitTime = 0;
    revives = 0;
}

static void SteerTo(const TransformMoveOnInput& steering, float x) {
    const Vector2 screen = Device::facts.screenSize;
    const float now = steering.Host()->LocalPosition().x, range = std::max(steering.moveRangeMinMax, 0.1f);
    if (steering.useViewport)
        return Touch({screen.x * (0.5f + 0.5f * steering.useViewportPercentage * x / range), screen.y * 0.3f});
    // A drag: the finger goes to and fro, and is put down anew in the middle.
    static float finger = 0.5f;
    finger += Clamp((x - now) * 0.02f, -0.03f, 0.03f);
    if (finger < 0.1f || finger > 0.9f) {
        Release();
        finger = 0.5f;
    }
    Touch({screen.x * finger, screen.y * 0.3f});
}

void RacePlayer::Drive() {
    const auto* race = GameplayAnimController::Instance();
    const auto* vehicle = race && race->playerObject ? race->playerObject->Get<TransformMoveOnInput>() : nullptr;
    if (Ready("Yes")) {
        Release();
        Wait([] { return false; }, 0.5);  // until the offer stands still
        if (!TapWhenReady("Yes") || !TapWhenReady("Go on") || !Wait([] { return !IsRunOver() && !Ready("Go on"); }))
            return;
        ++revives;
        looks = true;  // the same wreck is near
        return;
    }
    if (race && vehicle) {
        if (race->IsInPitStopSpot()) {
            const double start = Played();
            Release();
            Wait([] { return false; }, looks ? 0.3 : 1);
            Touch(Device::facts.screenSize / 2);
            Frame();
            pitTime += float(Played() - start);
        } else {
            SteerTo(*vehicle,
                    looks ? WayRound(*race->Host(), *vehicle) : vehicle->moveRangeMinMax * float(std::sin(Played())));
        }
        place = race->CurrentPlaceIndex();
        racers = race->AllPlaceIndex;
        time = race->RaceTimer();
    }
    Frame();
}

void RacePlayer::ReportRun(const std::string& level, int, const char* end) {
    const std::string pit = pitTime > 0 ? "  " + std::to_string(int(std::lround(pitTime))) + " s in the pit" : "";
    const char* const resumed = revives > 0 ? "  went on after a crash" : "";
    Report("%s  place %d of %d in %.1f s  %s%s%s", level.c_str(), place, racers, time, end, pit.c_str(), resumed);
}

}  // namespace scripted
