#include "app/scripted/FlyingPlayer.h"

#include <cmath>

#include "app/scripted/Steps.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Find.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/economy/wallet/CoinsTriggerAdd.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/TrampolineTrigger.h"

using namespace engine;

namespace scripted {

/// How far aside the nearest thing of this kind is that he can reach.
template <class T>
static bool FindAhead(const RagdollController& rider, float& aside) {
    float nearest = 90;  // metres
    const Vector3 velocity = rider.velocity();
    for (const T* thing : FindAll<T>()) {
        const Collider* volume = thing->template Get<Collider>();
        if (!volume || !volume->IsEnabled()) continue;
        const Bounds box = volume->WorldBounds();
        const Vector3 way = box.center - rider.position();
        if (way.z < 2 || way.z > nearest || velocity.z < 1) continue;
        const float height = velocity.y * way.z / velocity.z;  // when he is there
        if (std::abs(way.y - height) > box.extents.y + 1 || std::abs(way.x) > 0.4f * way.z) continue;
        nearest = way.z;
        aside = way.x;
    }
    return nearest < 90;
}

/// Whoever only holds would pass over it, and whoever lets go still comes as far.
static bool MustDive(const RagdollController& rider) {
    constexpr float top = 12, sure = 5;  // metres
    constexpr float heaviness = 0.5f;    // his own lift carries the rest, also head first
    const SceneTarget* target = FindFirst<SceneTarget>();
    const Vector3 velocity = rider.velocity();
    if (!target || velocity.z < 1) return false;
    const float time = (target->Host()->Position().z - rider.position().z) / velocity.z;
    const float glide = rider.position().y + velocity.y * time;
    return time > 0 && glide > top && glide + heaviness * Physics::gravity.y * time * time / 2 > sure;
}

/// He leans to the side to which the finger is dragged once he flies.
static void LeanTo(const RagdollController& rider, float aside) {
    constexpr float pull = 40, brake = 60, steepest = 80;  // pixels
    constexpr float surelyFlies = 60;                      // metres
    const Vector2 screen = Device::facts.screenSize;
    const bool canDrag = Input::Pointer().held && rider.position().z > surelyFlies;
    const float drag = Clamp(pull * aside - brake * rider.velocity().x, -steepest, steepest);
    Touch({screen.x / 2 + (canDrag ? drag : 0), screen.y * 0.3f});
}

void FlyingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    if (!rider || rider->physicRagdollEnabled) {
        Hold();
    } else if (MustDive(*rider)) {
        Release();
    } else {
        float aside = -rider->position().x;
        if (!FindAhead<TrampolineTrigger>(*rider, aside)) FindAhead<CoinsTriggerAdd>(*rider, aside);
        LeanTo(*rider, aside);
    }
    Frame();
}

}  // namespace scripted
