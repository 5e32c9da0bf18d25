#include "game/delivery/road/WaysideThing.h"

#include "engine/animation/ClipPlayer.h"
#include "game/core/audio/PlaySfx.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

WaysideThing::WaysideThing() : sound(SfxClipType::pickupCoin) {}

void WaysideThing::OnStart() {
    if (!whatHappens) whatHappens = Get<ClipPlayer>();
}

void WaysideThing::OnUpdate() {
    constexpr float outOfSight = 95;  // metres
    if (reach <= 0 && !isOver) return;
    const RailcarController* unit = PlayersFirstUnit();
    if (!unit) return;
    const float distance = Distance(unit->Position() + unit->SteeredAside(), Position());
    constexpr float seenInTime = 30;  // metres
    if (isOver && distance > outOfSight) {
        ComeBack();
    } else if (!isOver && distance < seenInTime && IsHeeded()) {
        isOver = true;
        ifLetGo->Happen();
    } else if (!isOver && distance < reach) {
        Happen();
    }
}

bool WaysideThing::IsHeeded() const {
    const auto* game = ifLetGo ? TrainGameManager::Instance() : nullptr;
    if (!game || game->ThrottleButtonDown() || game->loadingUnloadingMode) return false;
    constexpr float rolling = 0.2f;  // who stands has let go of it for other reasons
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle && vehicle->currentSpeed > rolling;
}

void WaysideThing::Happen() {
    if (isOver) return;
    isOver = true;
    PlaySfx(sound);
    if (whatHappens) whatHappens->Play("Anim");
    Pay();
    if (TrainContainer* vehicle = speedLeft != 1 ? PlayersVehicle() : nullptr)
        vehicle->throttle = std::fmin(vehicle->throttle * speedLeft, 2.0f);
    if (RailcarController* unit = bumpHeight > 0 ? PlayersFirstUnit() : nullptr) unit->SetBump(bumpHeight);
    happened.Raise();
}

void WaysideThing::Pay() const {
    auto* wallet = TrainCoinsManager::Instance();
    const auto* upgrades = TrainUpgradesManager::Instance();
    constexpr int step = 5;  // round sums read well
    if (wallet && upgrades)
        wallet->AddCoins(RoundToInt(float(upgrades->GetCoinsForRailcarUnload()) * pay / step) * step, true);
}

void WaysideThing::ComeBack() {
    isOver = false;
    ClipState* clip = whatHappens ? whatHappens->State("Anim") : nullptr;
    if (!clip) return;
    whatHappens->Play("Anim");
    clip->SetTime(0);
    whatHappens->Sample();
    whatHappens->Stop();
}

DESCRIBE(WaysideThing, Component) {
    FIELDS(takesTaps, reach, pay, speedLeft, bumpHeight, sound, whatHappens, happened, ifLetGo);
    OPERATIONS(Happen);
}
