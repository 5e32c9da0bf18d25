/*
 * Steers through a track race by weighing lanes across the road. Drive answers the offer to go on
 * after a crash, handles the pit stop, or lets WayRound choose a lane and SteerTo move the finger
 * towards it. For that choice AddAhead collects what lies ahead, PlaceOnRoad turns it into road
 * coordinates and FreeLane compares the costs. Drive also keeps the standings in members, because
 * ReportRun is called only after the pay has been taken.
 */
#include "app/scripted/RacePlayer.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/racing/pit_stop/PitStopSpot.h"
#include "game/racing/rider/OpponentBackwardsAnimController.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentGameplayAnimController.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "game/vehicles/triggers/SlowDownTrigger.h"

using namespace engine;

namespace scripted {

/// Places on the road, x to the right of its middle and z ahead.
using Places = std::vector<Vector3>;

/// What lies ahead: to be avoided, and to be hit.
struct View {
    Places obstacles, arrows;
};

/// Metres to the right of the road's middle and ahead along the road, which may bend until there. Behind: z = 0.
static Vector3 PlaceOnRoad(const GameplayAnimController& race, const Vector3& point, float sight) {
    constexpr float step = 4;  // metres
    if (Distance(race.Position(), point) > sight || race.Host()->PointToLocal(point).z <= 0) return {};
    // Walks along the road until the point is no longer ahead of the sampled spot, then takes back
    // the overshoot: a point 1.5 m behind the sample at 12 m gets z = 10.5. This way x is measured
    // from the road beside the point, also in a bend.
    for (float way = step; way < sight; way += step) {
        const SceneObject* road =
            race.SampleAnimation(race.CurrentNormalizedTime + way / race.AnimDistance(), false, false);
        const Vector3 place = road ? road->PointToLocal(point) : Vector3();
        if (place.z <= 0) return {place.x, place.y, way + place.z};
    }
    return {};
}

template <class T>
static void AddAhead(View& view, const GameplayAnimController& race, float sight) {
    for (const T* thing : FindAll<T>()) {
        const Vector3 place = thing->IsEnabled() ? PlaceOnRoad(race, thing->Position(), sight) : Vector3();
        // Drops what is behind or out of sight, and what lies more than 3 m above or below the
        // road there.
        if (place.z <= 0 || std::abs(place.y) > 3) continue;
        bool isArrow = false;
        // A negative slowDownPercent marks an arrow, which is worth hitting.
        if constexpr (std::is_same_v<T, SlowDownTrigger>) isArrow = thing->slowDownPercent < 0;
        (isArrow ? view.arrows : view.obstacles).push_back(place);
    }
}

/// The lane with the most room that is nearest to where the kart is.
static float FreeLane(const View& view, float range, float now, float inside) {
    constexpr float width = 3.4f;  // of a kart and an obstacle
    float best = now, lowest = 1e9f;
    for (int lane = -8; lane <= 8; ++lane) {
        const float x = range * float(lane) / 8;
        // Leaving the present lane and leaving the middle both cost a little, and a positive
        // inside makes the right cheaper. An obstacle adds up to 34, an arrow takes off 6.8 at
        // most. With range 4, now 0, inside 0 and an obstacle at x = 1, the middle costs 24 and x
        // = -2 still 4.44, so x = -2.5 wins with 0.55.
        float cost = std::abs(x - now) * 0.1f + std::abs(x) * 0.12f - x * inside;
        for (const Vector3& obstacle : view.obstacles) cost += std::max(0.0f, width - std::abs(obstacle.x - x)) * 10;
        for (const Vector3& arrow : view.arrows) cost -= std::max(0.0f, width - std::abs(arrow.x - x)) * 2;
        if (cost < lowest) lowest = cost, best = x;
    }
    return best;
}

float RacePlayer::WayRound(const GameplayAnimController& race, const TransformMoveOnInput& steering) const {
    const float sight = isGood ? 28 : 18;  // metres
    View view;
    AddAhead<SlowDownTrigger>(view, race, sight);
    AddAhead<JumpTrigger>(view, race, 45);  // large, and the end of the race
    AddAhead<OpponentBackwardsAnimController>(view, race, 45);
    const float inside = isGood ? race.GetCurrentCurveRotation() * 0.4f : 0;
    return FreeLane(view, steering.moveRangeMinMax, steering.Host()->LocalPosition().x, inside);
}

void RacePlayer::Prepare() {
    BuyUpgrades();
    // Both add up over the calls of Drive, so each run has to start them from zero.
    pitTime = 0;
    revives = 0;
}

static void SteerTo(const TransformMoveOnInput& steering, float x) {
    const Vector2 screen = Device::facts.screenSize;
    const float now = steering.Host()->LocalPosition().x;
    // Here the finger's place stands for the lane itself: at the right end of the range, with a
    // percentage of 0.8, it is at 0.9 of the screen's width.
    if (steering.useViewport)
        return Touch({screen.x * (0.5f + 0.5f * steering.useViewportPercentage * x / steering.moveRangeMinMax),
                      screen.y * 0.3f});
    // A drag: the finger goes to and fro, and is put down anew in the middle.
    static float finger = 0.5f;
    // A gap of 1 m moves the finger by 0.02 of the width; from 1.5 m on the step stays at 0.03.
    finger += Clamp((x - now) * 0.02f, -0.03f, 0.03f);
    if (finger < 0.1f || finger > 0.9f) {
        // Without lifting the finger the jump back to the middle would be one more drag, the
        // opposite way.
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
        // A failed step returns without counting a revive, and the loop in PlayRun calls Drive
        // again while the run lasts.
        if (!TapWhenReady("Yes") || !TapWhenReady("Go on") || !Wait([] { return !IsRunOver() && !Ready("Go on"); }))
            return;
        ++revives;
        return;
    }
    if (race && vehicle) {
        if (race->IsInPitStopSpot()) {
            const double start = Played();
            const auto* spot = FindFirst<PitStopSpot>();
            // The first call in the pit lifts the finger. After that it stays down if the spot
            // wants it held; otherwise each call lifts it, waits and taps again.
            if (pitTime <= 0 || !spot || !spot->UseHoldForTime()) {
                Release();
                Wait([] { return false; }, isGood ? 0.3 : 0.7);
            }
            Touch(Device::facts.screenSize / 2);
            Frame();
            pitTime += float(Played() - start);
        } else if (isStill) {
            Touch(Device::facts.screenSize / 2);
        } else {
            SteerTo(*vehicle, WayRound(*race, *vehicle));
        }
        place = race->CurrentPlaceIndex();
        racers = race->AllPlaceIndex;
        time = race->IsLevelEnd ? race->FinishTime : race->RaceTimer();
        // Starts from the player's own time and takes the smallest of the finished rivals: 62.0
        // against 60.5 and 64.0 gives 60.5. Rivals still on the road have no say.
        winner = time;
        for (const auto* rival : FindAll<OpponentGameplayAnimController>())
            if (rival->IsLevelEnd) winner = std::min(winner, rival->FinishTime);
    }
    Frame();
}

void RacePlayer::ReportRun(const std::string& level, int, const char* end) {
    // Rounded to whole seconds, so 2.6 becomes 3; without a pit stop this part stays empty.
    const std::string pit = pitTime > 0 ? "  " + std::to_string(int(std::lround(pitTime))) + " s in the pit" : "";
    const char* const resumed = revives > 0 ? "  went on after a crash" : "";
    Report("%s  place %d of %d in %.1f s, the first in %.1f s  %s%s%s", level.c_str(), place, racers, time, winner, end,
           pit.c_str(), resumed);
}

}  // namespace scripted
