#include "app/scripted/TrashCollector.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "game/delivery/garbage/CarryInventory.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"

using namespace engine;

namespace scripted {

/// Null when none lies within so many metres.
static const TrashPickup* NearestTrash(const Vector3& place, float limit) {
    const TrashPickup* nearest = nullptr;
    for (const TrashPickup* trash : FindAll<TrashPickup>()) {
        const float distance = Distance(trash->Position(), place);
        if (trash->IsPicked() || distance > limit) continue;
        nearest = trash;
        limit = distance;
    }
    return nearest;
}

namespace {
/// What to tap next, and from how near.
struct Goal {
    Vector3 place;
    float reach;  ///< metres
};
}  // namespace

static Goal NextGoal(const GarbageGameController& game) {
    const CarryInventory& hands = *game.carryInventory;
    const float detour = hands.IsFull() ? 0 : hands.IsEmpty() ? 100 : 12;
    const TrashPickup* trash = NearestTrash(game.collectorPlayer->Position(), detour);
    if (trash) return {trash->Position(), 3};
    return {TruckLoadZone::Instance()->UnloadTargetPoint()->Position(), 6};
}

/// To the goal as the collector sees it: x to the right and y ahead.
static Vector2 WayTo(const Goal& goal, const SceneObject& collector) {
    const Vector3 way = collector.PointToLocal(goal.place);
    return {way.x, way.z};
}

constexpr float tooNear = 2.2f;  ///< metres; what lies at the feet is out of sight

static bool IsInReach(const Goal& goal, const SceneObject& collector) {
    const Vector2 way = WayTo(goal, collector);
    // In the middle of the picture: farther to the right the button to drive on may lie over it.
    return way.Length() > tooNear && way.Length() < goal.reach && way.y > 0 && std::fabs(way.x) < 0.12f * way.y;
}

/// Turns on the spot until the goal lies ahead.
static Vector2 Stick(Vector2 way) {
    if (way.Length() < tooNear) return {0, way.y > 0 ? -0.9f : 0.9f};
    const Vector2 ahead = Normalized(way);
    return ahead.y > 0.9f ? Vector2(ahead.x, 0.9f) : Vector2(ahead.x < 0 ? -0.5f : 0.5f, 0);
}

static void WalkTo(const Goal& goal, const SceneObject& collector) {
    const float reach = Device::facts.screenSize.x / 6;  // of the knob
    const Vector2 middle{1.5f * reach, 1.5f * reach};    // the joystick comes there
    Touch(middle);
    Frame();
    Wait([&] {
        Touch(middle + Stick(WayTo(goal, collector)) * reach);
        return !IsCollectingTrash() || IsInReach(goal, collector);
    });
    Release();
}

bool IsCollectingTrash() {
    const auto* game = GarbageGameController::Instance();
    return game && game->IsCollectionModeActive();
}

void CollectTrash() {
    Release();
    const GarbageGameController& game = *GarbageGameController::Instance();
    const SceneObject& collector = *game.collectorPlayer;
    const Goal goal = NextGoal(game);
    if (!IsInReach(goal, collector)) return WalkTo(goal, collector);
    Touch(game.collectionCamera->WorldToScreen(goal.place).XY());
    Frame();
    Release();
    Frame();
}

}  // namespace scripted
