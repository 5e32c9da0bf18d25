#include "app/scripted/RunnerPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/device/Device.h"
#include "engine/physics/Physics.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/SpawnPointsController.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/characters/runner_race/TouchSteeringJoystick.h"

using namespace engine;

namespace scripted {

/// To the next point of the opponents' way, x to the right and y ahead.
static Vector2 WayAhead(const Vector3& place) {
    if (const auto* paths = SpawnPointsController::Instance())
        for (const SceneObject* point : paths->GetPath(0)) {
            const Vector3 way = point->Position() - place;
            if (way.z > 1) return Normalized(Vector2(way.x, way.z));
        }
    return {0, 1};
}

static bool IsHurdleOrGapAhead(const Vector3& place) {
    constexpr float reach = 1.2f;  // metres
    const Vector3 knee = place + Vector3::Up * 0.5f, head = place + Vector3::Up * 1.7f;
    if (Physics::Ray(knee, Vector3::Forward, reach)) return !Physics::Ray(head, Vector3::Forward, reach);  // no wall
    return !Physics::Ray(knee + Vector3::Forward * reach, Vector3::Down, 3);
}

/// On the strip a finger only steers.
static void Slide(const ThirdPersonController& runner) {
    Wait([] { return false; }, 1);  // until the strip has come
    const Vector2 middle = Device::facts.screenSize * Vector2(0.5f, 0.15f);
    const float reach = middle.x / 2;
    Touch(middle);
    Frame();
    Wait([&] {
        const float steering = Clamp(WayAhead(runner.Position()).x * 3, -1.0f, 1.0f);
        Touch(middle + Vector2(steering * reach, float(std::sin(Played() * 9))));  // no finger is quite still
        return IsRunOver();
    });
    Release();
}

/// A runner turns less than the knob: it is pushed farther to the side than the way goes.
static Vector2 PushAlong(const Vector2& way) {
    return Normalized(Vector2(way.x * 2, way.y));
}

/// From jump to jump: each new touch is one.
void RunnerPlayer::Drive() {
    const ThirdPersonController& runner = *CorvalloManager::Instance()->CurrentPlayerController();
    if (FindFirst<TouchSteeringJoystick>()) return Slide(runner);
    const float reach = Device::facts.screenSize.x / 8;  // of the knob
    const Vector2 middle{4 * reach, 6 * reach};          // the joystick comes there
    const double landing = Played() + 0.5;
    Touch(middle + Vector2(0, reach));
    Wait([&] {
        const Vector3 place = runner.Position();
        Touch(middle + PushAlong(WayAhead(place)) * reach);
        return IsRunOver() || (Played() > landing && runner.Grounded && IsHurdleOrGapAhead(place));
    });
    Release();
}

}  // namespace scripted
