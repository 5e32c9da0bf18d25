#include "game/characters/ragdoll/RiderSteering.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/characters/ragdoll/Fading.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSkeleton.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void RiderSteering::OnPhysicsStep() {
    if (!GameManager::inGameplay || GameManager::liveOps) {
        target = 0;
        wasHeld = steers = hasSteered = wasThrown = rollsOn = false;
        creepTime = hopTime = idleTime = leftTime = emptyTime = thrownTime = stuckTime = 0;
        return;
    }
    ReadFinger();
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (vehicle && LiesStill(*vehicle)) return;
    if (vehicle) TurnDollOver(vehicle->ragdollController);
    if (vehicle) BrakeIdle(vehicle->ragdollController);
    if (vehicle) LeaveBehind(*vehicle);
    if (vehicle && !RollsOn(vehicle->ragdollController) && StopsCreeping(vehicle->ragdollController)) return;
    hasSteered |= steers;
    Body* body = vehicle && hasSteered ? vehicle->VehicleOrRagdollRigid() : nullptr;
    if (!body || body->kinematic) return;
    if (!steers) target = Clamp(body->Position().x, -range, range);  // who is let go flies straight on
    RagdollController* const rider = vehicle->ragdollController;
    const bool rides = rider && !rider->physicRagdollEnabled;
    if (!rides && emptyTime < thrownFree) return;
    const float place = rides ? Clamp(target, -rampRange, rampRange) : target;
    const Vector3 velocity = body->Velocity();
    constexpr float slowest = 2;  // metres per second: pushed on, who lies there would never come to rest
    if (velocity.Length() < slowest) return;
    const float speed = std::min(fastest, 0.8f * velocity.Length());
    const float wanted = Clamp(follow * (place - body->Position().x), -speed, speed);
    const Vector3 change(MoveToward(velocity.x, wanted, acceleration * Clock::StepTime()) - velocity.x, 0, 0);
    if (rider && !rides)
        rider->Push(change);  // a chest alone would only drag his limbs along
    else
        body->SetVelocity(velocity + change);
}

/// As a whole: a hip alone would be held back by his limbs.
void RiderSteering::TurnDollOver(const RagdollController* rider) {
    if (!rider || !rider->physicRagdollEnabled || !rider->noCopyPosToRagdoll || std::exchange(wasThrown, true)) return;
    const Vector3 turn = somersault * Vector3::Right, middle = rider->ragdollMainRigid->Position();
    for (Body* bone : rider->ragdollObject->AllBelow<Body>()) {
        bone->SetSpin(turn);
        bone->SetVelocity(bone->Velocity() + Cross(turn, bone->Position() - middle));
    }
}

/// At the top of a leap he is as slow and level, but not for so long.
bool RiderSteering::StopsCreeping(RagdollController* rider) {
    if (creep <= 0 || !rider || !rider->physicRagdollEnabled) return false;
    if (lastHop > 0) return HopsToRest(rider);
    const Vector3 velocity = rider->velocity(), along(velocity.x, 0, velocity.z);
    constexpr float level = 0.8f, longEnough = 0.25f;  // metres per second, seconds
    const bool creeps = along.Length() < creep && std::fabs(velocity.y) < level;
    creepTime = Clamp(creepTime + (creeps ? 1 : -1) * Clock::StepTime(), 0.0f, 2 * longEnough);  // he tumbles, too
    if (!Dawdles(*rider) && creepTime < longEnough) return false;
    const Vector3 hop(0, std::max(velocity.y, 0.0f), 0);
    rider->Push(-ClampLength(along + hop, creepBrake * Clock::StepTime()));
    return true;
}

/// He doesn't roll out: he turns over in the air, and steers meanwhile. Whatever throws him on gives him another hop.
bool RiderSteering::HopsToRest(RagdollController* rider) {
    const Vector3 velocity = rider->velocity(), along(velocity.x, 0, velocity.z);
    constexpr float falls = 3, longEnough = 0.2f, brake = 45;  // metres per second, seconds, metres per second squared
    constexpr float share = 0.55f;                             // of his way that goes into the hop
    auto* points = PointsManager::Instance();
    if (hopTime <= 0) {
        const bool isSlow = along.Length() < creep && std::fabs(velocity.y) < falls;
        creepTime = Clamp(creepTime + (isSlow ? 1 : -1) * Clock::StepTime(), 0.0f, longEnough);
        if (creepTime < longEnough && !Dawdles(*rider)) return false;
        hopTime = Clock::StepTime();
        hasLanded = false;
        fallSpeed = 0;
        rider->SetWholeRagdollVelocity({velocity.x, std::max(velocity.y, lastHop), share * velocity.z});
        rider->ragdollMainRigid->SetSpin(2 * somersault * Vector3::Right);
        if (points) points->SetSpeedUp(true, true, false);  // no notice keeps the result waiting
        return false;
    }
    hopTime += Clock::StepTime();
    if (along.Length() > creep + 2) {
        hopTime = creepTime = 0;
        if (points) points->SetSpeedUp(false, false, false);
        return false;
    }
    const float before = std::exchange(fallSpeed, velocity.y);
    constexpr float bump = 1.5f, thrown = 2, longest = 2;  // metres per second, seconds
    hasLanded |= (before < -bump && velocity.y > before + bump && velocity.y < thrown) || hopTime > longest;
    if (!hasLanded) return false;
    rider->Push(-ClampLength(along + Vector3(0, std::max(velocity.y, 0.0f), 0), brake * Clock::StepTime()));
    return true;
}

/// Once his lost run is over: nothing that he bought or lies on moves him any more.
bool RiderSteering::LiesStill(const RearWheelDrive& vehicle) {
    RagdollController* rider = vehicle.ragdollController;
    if (!vehicle.waitForEndGameplay || vehicle.hasReseted || GameManager::win || !rider || !rider->physicRagdollEnabled)
        return false;
    constexpr float brake = 60;  // metres per second squared
    const Vector3 velocity = rider->velocity();
    rider->Push(-ClampLength({velocity.x, std::max(velocity.y, 0.0f), velocity.z}, brake * Clock::StepTime()));
    return true;
}

/// Hops on the spot in his ball, or nearly so. Whoever something throws on gets away.
bool RiderSteering::Dawdles(const RagdollController& rider) {
    constexpr float step = 6, longest = 2;  // metres, seconds
    const Vector3 place = rider.position(), way = place - leftAt, velocity = rider.velocity();
    leftTime += Clock::StepTime();
    const bool getsAway = Vector2(velocity.x, velocity.z).Length() > std::max(creep, 5.0f);
    if (way.Length() > step || getsAway) leftAt = place, leftTime = 0;
    return leftTime > longest;
}

/// What he bought lasts beyond the first hit: he gathers speed again, and hops over what holds him up. Then he turns
/// over once more, and the run is at its end.
bool RiderSteering::RollsOn(RagdollController* rider) {
    const LevelUpgrades* level = LevelUpgrades::Ins;
    const auto* upgrades = CarParameterManager::Instance();
    if (!level || !upgrades || !rider || !rider->physicRagdollEnabled) return false;
    thrownTime += Clock::StepTime();
    if (idleTime >= 0) return false;
    constexpr float pickUp = 14, stuck = 2, patience = 0.2f, hop = 6;  // m/s², m/s, seconds, m/s
    const float lasting = level->GetLastingSpeed(upgrades->AvgUpgradesLvl(), thrownTime);
    const Vector3 velocity = rider->velocity();
    if (lasting <= 0) {
        const bool isAtItsEnd = std::fabs(velocity.y) < 1 && velocity.Length() < std::max(creep, stuck);
        if (!rollsOn || !isAtItsEnd || lastHop > 0) return false;
        rollsOn = false;
        rider->Push({0, hop, 0});
        rider->ragdollMainRigid->SetSpin(2 * somersault * Vector3::Right);
        return false;
    }
    rollsOn = true;
    stuckTime = velocity.Length() < stuck ? stuckTime + Clock::StepTime() : 0;
    const float ahead = Clamp(lasting - velocity.z, 0.0f, pickUp * Clock::StepTime());
    rider->Push({0, stuckTime > patience ? hop : 0, ahead});
    if (stuckTime > patience) stuckTime = 0;
    return true;
}

/// Bounces carry nobody far who isn't played.
void RiderSteering::BrakeIdle(RagdollController* rider) {
    if (idleBrake <= 0 || idleTime < 0 || !rider || !rider->physicRagdollEnabled) return;
    constexpr float patience = 1.5f;  // seconds
    idleTime = wasHeld ? -1 : idleTime + Clock::StepTime();
    if (idleTime < patience) return;
    const Vector3 velocity = rider->velocity(), along(velocity.x, 0, velocity.z);
    rider->Push(-ClampLength(along, idleBrake * Clock::StepTime()));
}

/// The throw is the fastest moment: no broken bone slows it down, and no empty vehicle fills its picture. From now on
/// his own turns count, not those of what he has left.
void RiderSteering::LeaveBehind(const RearWheelDrive& vehicle) {
    const RagdollController* rider = vehicle.ragdollController;
    constexpr float fadeTime = 0.4f;  // seconds
    if (emptyTime >= fadeTime || !rider || !rider->physicRagdollEnabled) return;
    if (emptyTime == 0) {
        hadSlowMotion = RagdollSkeleton::WasSlowMotion;
        if (auto* points = PointsManager::Instance()) points->ChangeTargetTrans(rider->ragdollMainRigid);
    }
    emptyTime += Clock::StepTime();
    RagdollSkeleton::WasSlowMotion = hadSlowMotion || emptyTime < fadeTime;  // none for a bone that breaks at the throw
    FadeBelow(*vehicle.Host(), 1 - Clamp01(emptyTime / fadeTime));
}

void RiderSteering::ReadFinger() {
    const PrimaryPointer pointer = Input::Pointer();
    const float x = pointer.position.x / Device::facts.screenSize.x;
    if (std::exchange(wasHeld, pointer.held) != pointer.held || pointer.down) {
        pressX = x;
        pressTarget = target;
        steers = false;
    }
    constexpr float slip = 0.015f;  // of the screen's width, as a finger does that only holds
    steers = pointer.held && (steers || std::fabs(x - pressX) > slip);
    if (steers) target = Clamp(pressTarget + range * (x - pressX) / reach, -range, range);
}

DESCRIBE(RiderSteering, Component) {
    FIELDS(range, rampRange, reach, follow, fastest, acceleration, thrownFree, somersault, creep, creepBrake, lastHop,
           idleBrake);
}
