#include "app/scripted/RidingPlayer.h"

#include <algorithm>

#include "app/scripted/Steps.h"
#include "engine/device/Device.h"
#include "engine/scene/Find.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/level/volumes/TriggerChangeRigidbody.h"
#include "game/vehicles/hud/EnableOnInput.h"

using namespace engine;

namespace scripted {

/// A gate that opens for who lets go of the screen.
static bool ComesToGate(const RagdollController& rider) {
    constexpr float early = 0.7f;  // seconds
    return std::ranges::any_of(FindAll<EnableOnInput>(), [&](const EnableOnInput* gate) {
        const float way = gate->Position().z - rider.position().z;
        const SceneObject* open = gate->inputUpObject;
        return open && open->Get<TriggerChangeRigidbody>() && way > -2 && way < early * rider.velocity().z;
    });
}

void RidingPlayer::Drive() {
    const RagdollController* rider = RagdollController::Ins;
    constexpr float steepestSlide = 0.5f;  // metres down for each one ahead
    const auto falls = [](Vector3 v) { return v.y < -1 && -v.y > steepestSlide * v.z; };
    const auto isThrownUp = [](Vector3 v) { return v.y > 2.5f; };  // hoops carry on who holds then
    const bool rides = !rider || !rider->physicRagdollEnabled;
    if (rides && !isGood)
        Touch(Device::facts.screenSize / 2);  // straight ahead
    else if (rides || ((falls(rider->velocity()) || isThrownUp(rider->velocity())) && !ComesToGate(*rider)))
        Hold();
    else
        Release();
    Frame();
}

}  // namespace scripted
