#include "app/scripted/Steering.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Find.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/economy/wallet/CoinsTriggerAdd.h"
#include "game/level/volumes/TrampolineTrigger.h"
#include "game/level/volumes/TriggerChangeRigidbody.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/steering/RigidMoveOnInput.h"
#include "game/vehicles/triggers/SpeedArrowsTrigger.h"

using namespace engine;

namespace scripted {

/// The finger goes as far as the vehicle wants it for that place.
static void DragTo(float metresAside) {
    constexpr float quickest = 0.04f;
    static float finger = 0.5f;
    if (!Input::Pointer().held) finger = 0.5f;
    float edge = 4.8f, reach = 0.2f;
    if (const auto* car = FindFirst<RigidMoveOnInput>()) {
        edge = car->moveRangeMinMax;
        reach = car->viewportPercentToMaxPos;
    }
    const float place = 0.5f + reach * Clamp(metresAside / edge, -1.0f, 1.0f);
    const Vector2 screen = Device::facts.screenSize;
    Touch({screen.x * finger, screen.y * 0.3f});
    finger = MoveToward(finger, place, quickest);
}

/// A vehicle that is turned by dragging is pushed to the side to which it turns. It turns the more quickly the longer
/// the finger has moved one way.
static void TurnTo(const RearWheelDrive& vehicle, float metresAside) {
    constexpr float pull = 1, brake = 1.6f;        // degrees for each kilogram and metre aside, and metre per second
    constexpr float steepest = 70, step = 0.004f;  // degrees, share of the screen's width in a frame
    static float finger = 0.5f;
    const Body& body = *vehicle.rigid;
    const float push = pull * (metresAside - body.Position().x) - brake * body.Velocity().x;
    const float wanted = Clamp(-push * body.mass / 200, -steepest, steepest);
    finger = Clamp(finger + (vehicle.targetInputRotation() > wanted ? step : -step), 0.1f, 0.9f);
    const Vector2 screen = Device::facts.screenSize;
    Touch({screen.x * finger, screen.y * 0.3f});
}

namespace {
struct Aim {
    Vector3 hero;
    float wanted = 0, best = 0;  ///< metres aside, and how much it is worth

    template <class T>
    void Consider(float worth) {
        constexpr float sight = 70, widest = 7;  // metres
        for (const T* thing : FindAll<T>()) {
            const Collider* volume = thing->template Get<Collider>();
            if (!thing->IsEnabled() || !volume || !volume->IsEnabled()) continue;
            if constexpr (std::is_base_of_v<BoostPad, T>)
                if (thing->powerFactor < 1) continue;  // ink slows down
            const Vector3 place = volume->WorldBounds().center, way = place - hero;
            if (way.z < 2 || way.z > sight || std::abs(way.y) > 3 + way.z / 3 || std::abs(place.x) > widest) continue;
            const float value = worth / (15 + way.z + 3 * std::abs(way.x));
            if (value > best) best = value, wanted = place.x;
        }
    }
};
}  // namespace

void SteerForGain() {
    const RagdollController* rider = RagdollController::Ins;
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (!vehicle) return;
    const bool flies = rider && rider->physicRagdollEnabled;
    Aim aim{flies ? rider->position() : vehicle->Position()};
    if (!ProjectTypeHelper::IsRagdollGroup()) {  // there they lie across the whole way
        aim.Consider<SpeedArrowsTrigger>(3);
        aim.Consider<TriggerChangeRigidbody>(3);
    }
    aim.Consider<TrampolineTrigger>(2);
    aim.Consider<CoinsTriggerAdd>(1);
    if (vehicle && vehicle->CanUseTurnOnInput())
        TurnTo(*vehicle, aim.wanted);
    else
        DragTo(aim.wanted);
}

}  // namespace scripted
