/*
 * Checks every frame where the player's first unit is and decides whether the thing happens, is
 * passed up for its `ifLetGo` counterpart, or comes back for another round. `isOver` ties these
 * together: it blocks a second effect until the vehicle is far enough away. Happen can also be
 * called from outside, with or without a new place, and then brings sound, clip, money and the
 * push on the vehicle in one go.
 */
#include "game/delivery/road/WaysideThing.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/render/Text3D.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/driving/DrivingControls.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

// Set here because the header only declares the enum, without its values.
WaysideThing::WaysideThing() : sound(SfxClipType::pickupCoin) {}

void WaysideThing::OnStart() {
    if (!whatHappens) whatHappens = Get<ClipPlayer>();
}

void WaysideThing::OnUpdate() {
    constexpr float outOfSight = 95, flownOver = 1;  // metres
    // A thing without reach is never run into, but once it is over it still has to come back.
    if (reach <= 0 && !isOver) return;
    const RailcarController* unit = PlayersFirstUnit();
    if (!unit) return;
    const Vector3 place = unit->Position() + unit->SteeredAside();
    // Keeps this frame's place for the next one, also while the thing is over, so the way driven
    // is never measured from an old place.
    const Vector3 before = std::exchange(vehicleWasAt, place);
    const float distance = Distance(place, Position());
    if (isOver && distance > outOfSight) {
        ComeBack();
    } else if (!isOver && IsHeeded(distance)) {
        // Marks this one as over as well, so the vehicle does not run into it after its
        // counterpart has happened.
        isOver = true;
        ifLetGo->Happen();
        PlayersVehicle()->RollOn();
    } else if (!isOver && IsReachedBetween(before, place) && !(pay < 0 && unit->LeapHeight() > flownOver) &&
               !IsHarmless()) {
        Happen();
    }
}

/// Who stands runs into nothing, nor does who serves his passengers meanwhile.
bool WaysideThing::IsHarmless() const {
    constexpr float standing = 0.05f;
    const auto* game = TrainGameManager::Instance();
    if (pay < 0 && game && game->cruiseControllOn && ProjectTypeHelper::Is(CabinServiceEditions)) return true;
    return speedLeft < 1 && bumpHeight > 0 && PlayersVehicle()->currentSpeed < standing;
}

/// At full speed a vehicle would jump over a coin from one frame to the next.
bool WaysideThing::IsReachedBetween(const Vector3& before, const Vector3& now) const {
    constexpr float longestStep = 10;  // metres; a longer one is no driving
    const Vector3 way = now - before;
    if (way == Vector3::Zero || way.Length() > longestStep) return IsReachedFrom(now);
    // A ring is reached where the way crosses it, anything else where it comes closest.
    const Vector3 along = depth > 0 ? Host()->Forward() : way;
    const float whole = Dot(way, along);
    // The clamp keeps the point between the two places. Driving parallel to a ring's plane gives
    // `whole` 0, and the current place is tested.
    return IsReachedFrom(now - way * (whole == 0 ? 0 : Clamp01(Dot(now - Position(), along) / whole)));
}

// With `depth` 0 this is a ball of radius `reach`. Otherwise it is a disc across the way: with
// depth 0.5 and reach 3, a point 0.4 ahead and 2.9 aside counts, one 0.6 ahead does not.
bool WaysideThing::IsReachedFrom(const Vector3& place) const {
    const Vector3 way = place - Position();
    const float ahead = depth > 0 ? Dot(way, Host()->Forward()) : 0;
    return std::fabs(ahead) <= depth && (way - Host()->Forward() * ahead).Length() < reach;
}

bool WaysideThing::IsHeeded(float distance) {
    constexpr float seen = 44, near = 30;  // metres
    const auto* game = ifLetGo ? TrainGameManager::Instance() : nullptr;
    if (!game || distance > seen) return false;
    const TrainContainer* vehicle = PlayersVehicle();
    const RailcarController* unit = PlayersFirstUnit();
    constexpr float rolling = 0.2f;  // who stands has let go of it for other reasons
    const bool isAhead = unit && Dot(Position() - unit->Position(), unit->Host()->Forward()) > 0;
    if (isAhead && !game->loadingUnloadingMode && vehicle->currentSpeed > rolling) {
        // Once let go stays let go until ComeBack: releasing at 40 m is remembered, and takes
        // effect below 30 m.
        hasLetGo |= !game->ThrottleButtonDown();
        if (auto* sign = LetGoSign::Instance(); sign && !hasLetGo) sign->Ask();
    }
    return hasLetGo && distance < near;
}

void WaysideThing::Happen() {
    if (isOver) return;
    isOver = true;
    PlaySfx(sound);
    if (whatHappens) whatHappens->Play("Anim");
    Pay();
    // The throttle is scaled, then capped: 1.5 with a `speedLeft` of 1.6 would be 2.4 and becomes
    // 2.
    if (TrainContainer* vehicle = speedLeft != 1 ? PlayersVehicle() : nullptr)
        vehicle->throttle = std::fmin(vehicle->throttle * speedLeft, 2.0f);
    if (RailcarController* unit = bumpHeight > 0 ? PlayersFirstUnit() : nullptr) unit->SetBump(bumpHeight);
    if (RailcarController* unit = leapHeight > 0 ? PlayersFirstUnit() : nullptr) unit->Leap(leapHeight);
    // What costs money is felt, too.
    if (RailcarController* unit = pay < 0 && speedLeft < 1 ? PlayersFirstUnit() : nullptr) unit->Knock();
    if (RailcarController* unit = rollsPlane ? PlayersFirstUnit() : nullptr) unit->RollOver();
    // Raised last, when money and vehicle have already changed.
    happened.Raise();
}

void WaysideThing::HappenAt(const Vector3& place, const Quaternion& rotation) {
    // `isOver` is cleared after the move, or Happen would return at once.
    Host()->SetPose(place, rotation);
    isOver = false;
    Happen();
}

// Jumps to the last pose of the running clip: the sample has to apply it before the player stops.
void WaysideThing::End() {
    ClipState* clip = isOver && whatHappens && whatHappens->IsPlaying() ? whatHappens->State("Anim") : nullptr;
    if (!clip) return;
    clip->SetNormalizedTime(1);
    whatHappens->Sample();
    whatHappens->Stop();
}

void WaysideThing::Pay() const {
    auto* wallet = TrainCoinsManager::Instance();
    const auto* upgrades = TrainUpgradesManager::Instance();
    if (!wallet || !upgrades) return;
    constexpr int step = 5;  // round sums read well
    // The level's bonus raises earnings only; a fine stays as it is.
    auto* levels = pay > 0 ? LevelSelectController::Instance() : nullptr;
    const float bonus = levels ? levels->CurrentLevelSettings().CoinBonusMultiplierPerLevel() : 1;
    // With 120 coins for a delivery, a share of 0.3 and no bonus, 36 / 5 rounds to 7 and the sum
    // is 35. Three in a row then pay 105.
    int sum = RoundToInt(float(upgrades->GetCoinsForRailcarUnload()) * pay * bonus / step) * step;
    const auto* game = TrainGameManager::Instance();
    if (sum < 0)
        sum = game && game->cruiseControllOn ? 0 : -wallet->Fine(-sum);  // nobody steers now
    else
        wallet->AddCoins(sum *= inARow, true);
    if (!payText) return;
    // Shows what was really booked: the fine as the wallet returned it, or "!!!" when nothing was.
    payText->text = sum == 0 ? "!!!" : (pay < 0 ? "-" : "+") + wallet->displayPrefix + std::to_string(std::abs(sum));
    if (inARow > 1) payText->text = "x" + std::to_string(inARow) + "  " + payText->text;
}

// Plays, rewinds, samples and stops within one call, so the first pose is back without the clip
// running on. `inARow` is left as it is.
void WaysideThing::ComeBack() {
    isOver = hasLetGo = false;
    ClipState* clip = whatHappens ? whatHappens->State("Anim") : nullptr;
    if (!clip) return;
    whatHappens->Play("Anim");
    clip->SetTime(0);
    whatHappens->Sample();
    whatHappens->Stop();
}

DESCRIBE(WaysideThing, Component) {
    FIELDS(takesTaps, reach, depth, pay, payText, speedLeft, bumpHeight, leapHeight, rollsPlane, sound, whatHappens,
           happened, ifLetGo);
    OPERATIONS(Happen);
}
