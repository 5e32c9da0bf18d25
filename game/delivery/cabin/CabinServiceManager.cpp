/*
 * Runs the service on board for one leg at a time: it lays out the seats, lets passengers ask for
 * things at random intervals, fails the needs that run out of time and adds up what served ones
 * earn. FlightStart prepares a leg, OnUpdate creates and times the needs, and EndFlight closes the
 * leg and returns the total. Serving by need or by seat ends in ResolveNeed, which pays. Each
 * PlanePassenger holds the state of its own need, while the manager keeps the shared count, the
 * total and the events. Opening the popup also moves the camera view and switches cruise control.
 */
#include "game/delivery/cabin/CabinServiceManager.h"

#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/OptionalParts.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/cabin/CabinServiceUIFx.h"
#include "game/delivery/cabin/PlanePassenger.h"
#include "game/delivery/driving/TrainCamera.h"
#include "game/services/achievements/MobileGameServicesManager.h"

using namespace engine;

CabinServiceManager* CabinServiceManager::Instance() {
    CabinServiceManager* manager = SceneSingleton::Instance();
    if (!manager) Log::Error("[CabinServiceManager] Nie znaleziono instancji CabinServiceManager w scenie!");
    return manager;
}

void CabinServiceManager::OnCreate() {
    // Below this level nothing is set up, not even the base class part.
    if (LevelSelectController::CurrentLevelIndex() < needsEnabledFromLevel) return;
    SceneSingleton::OnCreate();
    Host()->SetLocalPosition({});
    InitNeedsUnlockState();
    if (auto* effects = CabinServiceUIFx::Instance()) effects->UpdateMoneyUI(false);
}

// Seats

void CabinServiceManager::EnsureSpawnedSeats(int requiredSeats) {
    // Trims from the back or copies the first seat until the list fits. At least one entry stays:
    // asked for 0, seat 0 is only bound again, which hides it.
    if (!passengerTemplate) return Log::Error("[CabinServiceManager] Brak szablonu miejsca pasażera.");
    if (passengers.empty()) {
        auto* first = passengerTemplate->Get<PlanePassenger>();
        if (!first) return Log::Error("[CabinServiceManager] Szablon nie ma komponentu PlanePassenger.");
        first->Bind(0);
        passengers.push_back(first);
    }
    // The first seat is the template of all later ones: it is hidden, never destroyed.
    while (int(passengers.size()) > std::max(requiredSeats, 1)) {
        if (passengers.back()) Destroy(passengers.back()->Host());
        passengers.pop_back();
    }
    if (requiredSeats == 0) passengers[0]->Bind(0);
    while (int(passengers.size()) < requiredSeats && AddSeat()) {
    }
}

bool CabinServiceManager::AddSeat() {
    // The list size is the next id, so ids stay equal to list positions, as GetPassengerById
    // needs.
    const int seat = int(passengers.size());
    SceneObject* copy = Copy(passengerTemplate, gridParent ? gridParent.Get() : Host());
    copy->name = (seat < 10 ? "Passenger_0" : "Passenger_") + std::to_string(seat);
    auto* passenger = copy->Get<PlanePassenger>();
    if (!passenger) {
        Log::Error("[CabinServiceManager] Kopia miejsca nie ma komponentu PlanePassenger.");
        Destroy(copy);
        return false;
    }
    passenger->Bind(seat);
    passengers.push_back(passenger);
    return true;
}

// A leg between two stops

/// Of a leg that was left half done.
static constexpr const char* EarningsKey = "CabinService_Earnings";

// With a reset the old total is set aside and a new one begins; without it the leg goes on with
// the total it has, such as one read by BringBackEarnings.
void CabinServiceManager::FlightStart(int passengersCount, int seatCount, int maxUpgradeSeatCount,
                                      bool resetCabinServiceEarnings) {
    auto* effects = CabinServiceUIFx::Instance();
    if (effects && resetCabinServiceEarnings) effects->UpdateMoneyUI(true);
    isFlightActive = false;
    // Each limit caps the next. With maxSeatsCount 24, 12 slots, 8 seats and 5 passengers, places
    // 0 to 4 become ChairFull, 5 to 7 ChairEmpty and 8 to 11 SlotOnly; 10 passengers would be cut
    // to 8.
    const int slots = Clamp(maxUpgradeSeatCount, 0, maxSeatsCount);
    const int seats = Clamp(seatCount, 0, slots);
    passengerCount = Clamp(passengersCount, 0, seats);

    const int spawned = forceSpawnMaxSeatsCount ? maxSeatsCount : slots;
    EnsureSpawnedSeats(spawned);
    using enum PlanePassenger::SlotState;
    // The list is shorter than spawned if AddSeat failed, and longer with 0 slots, when the one
    // seat that is kept stays hidden.
    for (int i = 0; i < std::min(spawned, int(passengers.size())); ++i)
        if (PlanePassenger* passenger = passengers[size_t(i)])
            passenger->InitOnFlightStart(i < passengerCount ? ChairFull : i < seats ? ChairEmpty : SlotOnly);

    SetActiveNeedsCount(0);
    if (resetCabinServiceEarnings) {
        // isNextLeg makes the result page read this copy, since _bonusEarnings is 0 from here on.
        lastFlightBonus = std::exchange(_bonusEarnings, 0);
        SettingsStore::SetInt(EarningsKey, 0);
        SettingsStore::Save();  // with the pay, which is stored already
        isNextLeg = true;
        if (effects) {
            effects->UpdateMoneyTotalText(0);
            effects->SetDrawerOpenState(false);
        }
    }
    ScheduleNextNeed();
    isFlightActive = true;
}

// Overwrites the total, so it belongs before the first need served on the resumed leg. That leg
// must start without a reset, which would set the amount aside.
void CabinServiceManager::BringBackEarnings() {
    _bonusEarnings = SettingsStore::GetInt(EarningsKey);
}

// A second call returns the same total and raises no more failures, because isFlightActive is
// already false.
int CabinServiceManager::EndFlight() {
    isNextLeg = false;
    if (CabinServicesButton) CabinServicesButton->Hide();
    HideBoard(false);
    SetActiveNeedsCount(0);
    if (isFlightActive) {
        isFlightActive = false;
        for (PlanePassenger* passenger : passengers) {
            if (!passenger || !passenger->IsWaiting()) continue;
            // Listeners hear of a need cut off by the end as failed, but OnNeedFailed is not
            // called, so the passenger's own failedNeedsCount stays as it was.
            passenger->HideNeedUI();
            OnPassengerNeedFailed.Raise(passenger);
        }
    }
    return _bonusEarnings;
}

void CabinServiceManager::OnUpdate() {
    if (!isFlightActive || passengerCount <= 0) return;
    const float time = Clock::FrameTime();
    // At most one need appears in a frame, and overshoot is not carried into the new delay. The
    // delay is drawn even when nobody was free to ask, so the next try waits its full length.
    timeToNextNeed -= time;
    if (timeToNextNeed <= 0) {
        CreateRandomNeed();
        ScheduleNextNeed();
    }
    for (size_t i = 0; i < passengers.size(); ++i) {  // whoever hears of a failure may end the leg
        PlanePassenger* passenger = passengers[i];
        if (!passenger || !passenger->IsWaiting()) continue;
        passenger->SetTimeRemaining(passenger->TimeRemaining() - time);
        if (passenger->TimeRemaining() <= 0) FailNeed(*passenger);
    }
}

// Needs

static void PlayClip(int clip) {
    if (clip >= 0) PlaySfx(SfxManager::ClipType(clip));
}

void CabinServiceManager::ScheduleNextNeed() {
    timeToNextNeed = Random::Shared().Range(minDelay, maxDelay);
    if (passengerCountFrequencyFactor > 0 && passengerCount > 0)
        timeToNextNeed /= passengerCountFrequencyFactor * float(passengerCount - 1) + 1;
}

// Collects the free passengers and the unlocked needs first, so one draw from each list is enough.
// Both lists must hold something before an index is drawn.
void CabinServiceManager::CreateRandomNeed() {
    std::vector<PlanePassenger*> content;
    for (PlanePassenger* passenger : passengers)
        if (passenger && passenger->isActivePassenger && !passenger->hasNeed) content.push_back(passenger);
    if (content.empty()) return;
    std::vector<int> pool;
    for (int i = 0; i < int(needs.size()); ++i)
        if (IsNeedUnlocked(i)) pool.push_back(i);
    if (pool.empty()) {
        return Log::Warning("[CabinServiceManager] Brak odblokowanych potrzeb - CreateRandomNeed przerwane.");
    }

    PlanePassenger* passenger = content[size_t(Random::Shared().Range(0, int(content.size())))];
    const int id = pool[size_t(Random::Shared().Range(0, int(pool.size())))];
    const NeedInfo& need = needs[size_t(id)];
    passenger->ShowNeedUI(id, need.name, need.needDuration, need.rewardPerNeed, need.sprite);
    passenger->OnNeedStarted(id);
    PlayClip(need.audioClipIDOnStartNeed);
    // Listeners run before the count goes up, so ActiveNeedsCount does not include this need yet.
    OnPassengerNeedAppeared.Raise(passenger);
    SetActiveNeedsCount(_activeNeedsCount + 1);
    if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->TryToShowCabinServicesTutorial();
}

// Only a rise plays the sound, shows the button and reports the achievement. A fall leaves the
// button in place; EndFlight hides it.
void CabinServiceManager::SetActiveNeedsCount(int count) {
    const bool isMore = count > _activeNeedsCount;
    // A listener to a failure may call EndFlight, which sets 0; FailNeed then subtracts 1, and the
    // clamp turns -1 back into 0.
    _activeNeedsCount = std::max(count, 0);
    if (isMore) {
        PlaySfx(SfxManager::ClipType::flag);
        if (CabinServicesButton) CabinServicesButton->Show();
        if (auto* achievements = MobileGameServicesManager::Instance())
            achievements->UnlockCustomAchievement("onboard_services_unlocked");
    }
    SetActive(activeNeedNotification, _activeNeedsCount > 0);
    Write(activeNeedCountLabel, std::to_string(_activeNeedsCount));
}

// Pays once per need: HideNeedUI clears hasNeed first, so a second call stops at the guard. It
// leaves currentNeedID and rewardForCurrentNeed alone, which are still read below.
void CabinServiceManager::ResolveNeed(PlanePassenger* passenger) {
    if (!passenger || !passenger->hasNeed) return;
    passenger->HideNeedUI();
    passenger->OnNeedResolved();
    if (IsNeed(passenger->currentNeedID))
        StartRoutine(PlayResolveSound(needs[size_t(passenger->currentNeedID)].audioClipIDOnResolveNeed));
    _bonusEarnings += passenger->rewardForCurrentNeed;
    // Written at each served need, so that BringBackEarnings finds the total of a leg broken off
    // midway.
    SettingsStore::SetInt(EarningsKey, _bonusEarnings);
    if (auto* effects = CabinServiceUIFx::Instance()) effects->UpdateMoneyTotalText(_bonusEarnings);
    OnPassengerNeedResolved.Raise(passenger);
    SetActiveNeedsCount(_activeNeedsCount - 1);
}

Routine CabinServiceManager::PlayResolveSound(int clip) {
    co_await RealSeconds(0.33);
    PlayClip(clip);
}

// Keeps the order of ResolveNeed: the bubble goes first, and the id survives it for the sound. The
// total does not change.
void CabinServiceManager::FailNeed(PlanePassenger& passenger) {
    passenger.HideNeedUI();
    passenger.OnNeedFailed();
    if (IsNeed(passenger.currentNeedID)) PlayClip(needs[size_t(passenger.currentNeedID)].audioClipIDOnFailNeed);
    OnPassengerNeedFailed.Raise(&passenger);
    SetActiveNeedsCount(_activeNeedsCount - 1);
}

PlanePassenger* CabinServiceManager::GetPassengerByNeedID(int needID) const {
    for (PlanePassenger* passenger : passengers)
        if (passenger && passenger->IsWaiting() && passenger->currentNeedID == needID) return passenger;
    return nullptr;
}

PlanePassenger* CabinServiceManager::GetPassengerById(int id) const {
    return id >= 0 && id < int(passengers.size()) ? passengers[size_t(id)].Get() : nullptr;
}

// True means that a waiting passenger was found. Between legs the search is skipped, and
// ResolveNeed ignores the null.
bool CabinServiceManager::TryResolveNeed(int needID) {
    PlanePassenger* passenger = isFlightActive ? GetPassengerByNeedID(needID) : nullptr;
    ResolveNeed(passenger);
    return passenger != nullptr;
}

void CabinServiceManager::OnClick_ServePassenger(int passengerId) {
    if (isFlightActive) ResolveNeed(GetPassengerById(passengerId));
}

// The popup

void CabinServiceManager::ShowBoard() {
    const auto* boards = BoardManager::Instance();
    const bool isCovered = boards && boards->CurrentBoard() != BoardManager::Board::none &&
                           !boards->CurrentBoardIs(BoardManager::Board::playMenu);
    if (isCovered || !popupAnim || popupAnim->show) return;  // the bell stays in reach of a finger
    InitNeedsUnlockState();
    if (auto* game = TrainGameManager::Instance()) game->cruiseControllOn = true;
    popupAnim->Show();
    MoveViewport(0.52f, false);
    if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->ShowNextCabinServicesTutorial();
    if (auto* effects = CabinServiceUIFx::Instance()) effects->UpdateMoneyTotalText(_bonusEarnings);
}

void CabinServiceManager::HideBoard(bool setCameraImmediately) {
    // EndFlight calls this whether or not the popup is open; a closed one must leave cruise
    // control and the view alone.
    if (!popupAnim || !popupAnim->show) return;
    if (auto* game = TrainGameManager::Instance()) game->cruiseControllOn = false;
    popupAnim->Hide();
    // A lesson about the cabin holds the game, and the view would not grow back.
    if (auto* tutorial = TrainGameTutorial::Instance()) tutorial->CloseCabinServicesTutorial();
    MoveViewport(0, setCameraImmediately);
    for (AnimatedObject* anim : autopilotAnims)
        if (anim) anim->EnableRewers();
}

void CabinServiceManager::MoveViewport(float y, bool immediately) {
    auto* delivery = TrainCamera::Instance();
    if (!targetCamera && delivery) targetCamera = delivery->mainCamera;
    // Closing during the opening stops the old move. Otherwise both would write viewport.y, and
    // the opening would still play autopilotAnims forward at its end.
    StopRoutine("Viewport");
    if (!immediately)
        StartRoutine(MoveViewportRoutine(y), "Viewport");
    else if (targetCamera)
        targetCamera->viewport.y = y;
}

Routine CabinServiceManager::MoveViewportRoutine(float y) {
    constexpr float duration = 0.33f;
    // Starts from where the view is, so a reversal does not jump: closing halfway to 0.52 goes
    // from 0.26 back to 0.
    const float start = targetCamera ? targetCamera->viewport.y : y;
    for (float time = 0; time < duration; time += Clock::FrameTime()) {
        if (targetCamera) targetCamera->viewport.y = Lerp(start, y, time / duration);
        co_await NextFrame();
    }
    if (targetCamera) targetCamera->viewport.y = y;
    // Only an opening view plays the animations forward, once it has arrived; HideBoard plays them
    // backwards itself.
    if (y <= 0) co_return;
    for (AnimatedObject* anim : autopilotAnims)
        if (anim) anim->Enable();
}

// isUnlockedRuntime is not listed: it is state of the running game, not a setting.
DESCRIBE(CabinServiceManager::NeedInfo) {
    FIELDS(sprite, name, needDuration, rewardPerNeed, audioClipIDOnStartNeed, audioClipIDOnFailNeed,
           audioClipIDOnResolveNeed, coinsPrice, needButton, unlockButton, unlockButtonRV, blockedContent,
           blockedBeforeLevelId);
}
DESCRIBE(CabinServiceManager, Component) {
    FIELDS(needsEnabledFromLevel, passengerCountFrequencyFactor, passengerTemplate, forceSpawnMaxSeatsCount, gridParent,
           popupAnim, CabinServicesButton, OnPassengerNeedAppeared, OnPassengerNeedResolved, OnPassengerNeedFailed,
           activeNeedNotification, activeNeedCountLabel, minDelay, maxDelay, maxSeatsCount, autopilotAnims, needs,
           targetCamera);
    OPERATIONS(OnClick_ShowCabineServicesBoard, HideBoard, BuyNeedByCoins, OnClick_NeedButton, OnClick_ServePassenger);
}
