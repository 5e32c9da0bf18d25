/*
 * Empties the truck at the dump and sends each piece flying to the dump or, for a special find, to
 * the pawn shop's button. `BeginTruckUnload` checks that there is a load and a way, then
 * `UnloadTruck` pays for the pieces, starts their flights one after another and waits for them
 * before the truck may go. A landing plays its effect, finishes the piece and takes one from the
 * zone's load. `loadedTrash` is the shared list of what is still to be thrown, and the stop must
 * be set before unloading starts.
 */
#include <algorithm>
#include <cmath>

#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/delivery/garbage/AvatarController.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/GarbageModeSfxController.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "game/delivery/garbage/TrashPickup.h"
#include "game/delivery/garbage/TruckLoadZone.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/delivery/wallet/TrainCoinsManager.h"

using namespace engine;

static void ClearTruckLoad() {
    if (auto* zone = TruckLoadZone::Instance()) zone->ClearTruckLoad();
}

static void SaveAvatar() {
    if (const auto* avatar = AvatarController::Instance()) avatar->SaveAvatarDataToPrefs();
}

void GarbageGameController::BeginTruckUnload() {
    const auto* zone = TruckLoadZone::Instance();
    const auto* game = TrainGameManager::Instance();
    const TrainContainer* truck = game ? game->mainTrain.Get() : nullptr;
    const TrainStopTrigger* stop = truck ? truck->currentTrainStopTrigger.Get() : nullptr;
    // A missing link in the chain becomes a null point, which the other overload deals with.
    BeginTruckUnload(zone ? zone->unloadTargetPoint.Get() : nullptr, stop ? stop->targetPointTransform.Get() : nullptr);
}

void GarbageGameController::BeginTruckUnload(SceneObject* spawnPoint, SceneObject* targetPoint) {
    // A second call during an unloading is ignored, else the same pieces would be thrown twice.
    if (unloadRoutine.IsRunning()) return;
    // Checked before the points, as an empty truck needs neither. It still has to be sent on, or
    // it would wait at the stop.
    if (loadedTrash.empty()) {
        Log::Warning(
            "GarbageGameController: brak śmieci do rozładowania. Pomijam animację i pozwalam pojazdowi "
            "kontynuować.");
        ClearTruckLoad();
        return LetTruckDriveOn();
    }
    if (!spawnPoint || !targetPoint) {
        Log::Warning("GarbageGameController: brak punktu startowego lub docelowego rozładunku.");
        return LetTruckDriveOn();  // with its load
    }
    unloadRoutine = StartRoutine(UnloadTruck(spawnPoint, targetPoint));
}

// The points are taken as `Ref` by value: the routine lives on over many frames, long after the
// caller's arguments are gone.
Routine GarbageGameController::UnloadTruck(Ref<SceneObject> spawnPoint, Ref<SceneObject> targetPoint) {
    if (!myTrainStopTrigger) {
        Log::Error("GarbageGameController: brak TrainStopTrigger podczas rozładunku.");
        co_return;
    }
    isTruckUnloading = true;
    // A copy, since the loop erases from `loadedTrash` while it walks through the load.
    const Refs<TrashPickup> load = loadedTrash;
    const float delay = UnloadDelay(int(load.size()));
    SaveAvatar();
    int credited = 0;
    std::vector<RoutineHandle> flights;
    for (size_t i = 0; i < load.size(); ++i) {
        TrashPickup* trash = load[i];
        if (!trash) continue;
        // A piece already saved as cleaned still flies but is not paid again. `credited` counts
        // only those paid at this stop.
        if (!trash->IsSavedAsCleaned()) CreditTrash(*trash, ++credited);
        std::erase(loadedTrash, trash);
        flights.push_back(SendToDump(*trash, *spawnPoint, *targetPoint));
        // No pause after the last piece.
        if (delay > 0 && i + 1 < load.size()) co_await Seconds(delay);
    }
    // The flights run side by side, so waiting for them in turn takes no longer than the last one
    // to land.
    for (const RoutineHandle& flight : flights)
        while (flight.IsRunning()) co_await NextFrame();
    loadedTrash.clear();
    Log::Info("GarbageGameController: zakończono rozładunek śmieci. Liczba obiektów: " + std::to_string(load.size()));
    ClearTruckLoad();
    SaveAvatar();
    isTruckUnloading = false;
    LetTruckDriveOn();
}

// More pieces go faster. With a power of 0.5, 16 pieces give a divisor of 4 and so a quarter of
// the delay; a maximum of 3 would hold it at a third. The lower bound of 1 keeps small loads from
// going slower than `delayBetweenTrash`.
float GarbageGameController::UnloadDelay(int count) const {
    return delayBetweenTrash / Clamp(std::pow(float(count), unloadSpeedPower), 1.0f, maxUnloadSpeedMultiplier);
}

void GarbageGameController::CreditTrash(TrashPickup& trash, int creditedAtThisStop) const {
    if (auto* wallet = TrainCoinsManager::Instance()) {
        // The wallet gets one piece to add, but the running total to promise: for the third piece
        // these are 1 and 3.
        wallet->AddCoinsForBusPassengers(1);
        wallet->PromiseForPassengers(creditedAtThisStop);  // it never comes again, so its pay is safe at once too
    } else
        Log::Warning("GarbageGameController: brak TrainCoinsManager. Monety za śmieć nie zostały dodane.");
    if (myTrainStopTrigger)
        myTrainStopTrigger->AddRailcarCargo(1);
    else
        Log::Error("GarbageGameController: brak TrainStopTrigger. Nie można zwiększyć progresu dostarczonych śmieci.");
    auto* shop = trash.IsPawnShopSpecialItem() ? PawnShopController::Instance() : nullptr;
    if (shop) shop->RegisterCollectedItem(&trash);
    // Marked and saved before the flight starts, so a game closed in mid-air does not pay for the
    // piece a second time.
    trash.MarkSavedAsCleaned();
    SettingsStore::Save();
}

RoutineHandle GarbageGameController::SendToDump(TrashPickup& trash, const SceneObject& spawnPoint,
                                                const SceneObject& targetPoint) {
    // Comes first, because the flight starts from wherever the piece is, and the shop's target is
    // worked out from that position too.
    trash.PrepareForDumpUnload(spawnPoint.Position(), spawnPoint.Rotation());
    // A special find goes to the dump like the rest if there is no shop.
    if (const auto* shop = trash.IsPawnShopSpecialItem() ? PawnShopController::Instance() : nullptr) {
        Camera* camera = PawnShopCamera();
        return StartRoutine(UnloadTrash(&trash, shop->GetFlyTargetWorldPosition(trash.Position(), camera),
                                        shop->GetFlyTargetWorldRotation(camera), true));
    }
    const Vector2 scatter = Random::Shared().InCircle() * dumpScatterRadius;
    // The scatter lies in the target's own plane: (1, -0.5) lands one metre to its right and half
    // a metre behind it.
    const Vector3 place = targetPoint.Position() + targetPoint.Right() * scatter.x + targetPoint.Forward() * scatter.y;
    return StartRoutine(UnloadTrash(&trash, place, targetPoint.Rotation(), false));
}

// Takes the first camera there is, from the one set for this purpose down to the collector's own;
// the result may be null.
Camera* GarbageGameController::PawnShopCamera() const {
    if (pawnShopFlyCamera) return pawnShopFlyCamera;
    if (const auto* delivery = TrainCamera::Instance(); delivery && delivery->mainCamera) return delivery->mainCamera;
    Camera* main = Camera::Main();
    return main ? main : collectionCamera.Get();
}

Routine GarbageGameController::UnloadTrash(Ref<TrashPickup> trash, Vector3 position, Quaternion rotation, bool isFind) {
    co_await FlyToDump(trash->Host(), position, rotation);
    // The piece may have been destroyed during the flight, so it is checked again after the wait.
    if (!trash) co_return;
    isFind ? PulsePawnShopButton() : PlaySfx(GarbageModeSfxType::TrashThrownIntoCrusher);
    trash->CompleteDumpUnload();
    // The load falls by one at each landing rather than at each throw.
    if (auto* zone = TruckLoadZone::Instance()) zone->RemoveTrash(1);
}

Routine GarbageGameController::FlyToDump(Ref<SceneObject> trash, Vector3 position, Quaternion rotation) {
    Random& random = Random::Shared();
    const Vector3 start = trash->Position(), scale = trash->LocalScale(), spinAxis = random.OnSphere();
    const Quaternion startRotation = trash->Rotation();
    float spinSpeed = random.Range(trashSpinSpeedRange.x, trashSpinSpeedRange.y);
    if (random.Value() < 0.5f) spinSpeed = -spinSpeed;
    // The lower bound avoids a division by zero below.
    const float duration = std::max(trashFlyDuration, 0.01f);
    for (float time = 0; trash && time < duration;) {
        // Time is added before the pose is set, so the last pass reaches a share of exactly 1.
        time += Clock::FrameTime();
        const float share = Clamp01(time / duration);
        const float eased = unloadCurve.keys.empty() ? share : unloadCurve.Evaluate(share);
        // The sine is 0 at both ends and 1 halfway: with a height of 2 metres the piece is 1.41
        // above the line at a quarter of the time. It follows the plain share, not the eased one.
        const Vector3 arc = Vector3::Up * (std::sin(share * Pi) * flyArcHeight);
        const Quaternion spin = Quaternion::AxisAngle(spinAxis, spinSpeed * time);
        trash->SetPose(Lerp(start, position, eased) + arc, spin * Slerp(startRotation, rotation, eased));
        trash->SetLocalScale(scale);
        co_await NextFrame();
    }
    // Lands on the exact spot even if the curve does not end at 1. The rotation stays as the spin
    // left it.
    if (trash) trash->SetPosition(position);
}

void GarbageGameController::ClearLoadedTrashWithoutSaving() {
    StopRoutine(unloadRoutine);
    // The stopped routine never gets to its own end, so its flag is lowered here.
    isTruckUnloading = false;
    loadedTrash.clear();
    Log::Error(
        "GarbageGameController: wyczyszczono listę załadowanych śmieci bez zapisywania. Obecna liczba "
        "załadowanych śmieci: 0");
    ClearTruckLoad();
}

// The pawn shop's button

void GarbageGameController::PulsePawnShopButton() {
    if (!pawnShopButtonPulseTarget) return;
    // Kept from the first pulse only. Read again during a running pulse, a swollen size would pass
    // for the normal one and the button would grow from find to find.
    if (!pawnShopButtonBaseScaleCached) pawnShopButtonBaseScale = pawnShopButtonPulseTarget->LocalScale();
    pawnShopButtonBaseScaleCached = true;
    StopRoutine(pawnShopButtonPulseRoutine);
    pawnShopButtonPulseRoutine = StartRoutine(PulseButton(pawnShopButtonPulseTarget));
}

Routine GarbageGameController::PulseButton(Ref<SceneObject> button) {
    const float half = std::max(pawnShopButtonPulseDuration / 2, 0.01f);
    // Unscaled time keeps the pulse going while the game is halted. With a duration of 0.3 seconds
    // the button is largest at 0.15 and back to normal at 0.3.
    for (float time = 0; button && time < 2 * half; time += Clock::UnscaledFrameTime()) {
        const float height = SmoothStep(0, 1, PingPong(time, half) / half);
        button->SetLocalScale(pawnShopButtonBaseScale * LerpFree(1, pawnShopButtonPulseScale, height));
        co_await NextFrame();
    }
    if (button) button->SetLocalScale(pawnShopButtonBaseScale);
}
