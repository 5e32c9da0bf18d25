/*
 * Keeps the roster and decides which entry is selected when a scene begins or the player picks
 * another. CarParameters() puts the entries in their final order on first use; from then on an
 * index identifies an entry in the selection, the unlock flags and the lists, so code that reads
 * carParameters directly must have gone through it before. OnCreate restores a trial, registers
 * the values, selects an entry and then starts the timer. SelectLastUnlockedCar settles the index
 * and leaves the loading to ChangeCar.
 */
#include "game/economy/roster/NewCarCounterManager.h"

#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/TemplateLoader.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/roster/CarParameterValues.h"
#include "game/economy/roster/UnlockCarNotification.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"
#include "game/services/promotion/SocialController.h"

using namespace engine;

using Utils::Socials::SocialController;

static bool LevelsForceEntries() {
    auto* levels = LevelSelectController::Instance();
    return levels && levels->IsForcedVehicle();
}

bool NewCarCounterManager::CarSettings::IsSocialAvailable() const {
    auto* social = SocialController::Instance();
    return ItsSocial() && !TQPluginsBinding::IsInReview() && social && social->GetButtonState(socialType);
}

bool NewCarCounterManager::CarSettings::CanUseCrossPromo() const {
    return ItsCrossPromo() && !TQPluginsBinding::IsInReview() &&
           DisplayAppCrossPromo::IsUrlIconAvailable(crossPromoType);
}

void NewCarCounterManager::OnCreate() {
    SceneSingleton::OnCreate();
    templateLoader = Host()->Add<GameCore::Utils::TemplateLoader>();
    templateLoader->OnCopied.Subscribe(this, &NewCarCounterManager::CarCopied);
    if (newCarBadge) newCarBadge->SetActive(false);
    // The flags are static, so a later scene keeps the trials that are still open; the stored
    // index is read only while they are empty.
    if (videoTryAvailable.empty()) {
        videoTryAvailable.resize(CarParameters().size());
        // The video was watched for a whole run, also when the game was closed before it.
        if (IsOnRoster(carOnTrial.ValueInt())) videoTryAvailable[carOnTrial.ValueInt()] = true;
    }
    std::erase_if(crossPromoOrder, [&](DisplayAppEnumType app) { return !IsCrossPromoOnList(app); });
    RegisterValues();
    SelectLastUnlockedCar();
    // The timer comes after the selection, because an overdue unlock looks at the selected entry
    // and may replace it.
    InitTimer();
}

void NewCarCounterManager::OnStart() {
    IsInitialized = true;
    if (BoardManager* boards = BoardManager::Instance())
        boards->OnBoardShow.Subscribe(this, &NewCarCounterManager::HandleBoardShow);
    SocialController::IsSocialRewardClaimEvent.Subscribe(this, &NewCarCounterManager::UnlockCarBySocial);
    DisplayAppController::AppDisplayedEvent.Subscribe(this, &NewCarCounterManager::UnlockCarByCrossPromo);
    CarManagerInitialized.Raise();
}

void NewCarCounterManager::HandleBoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::carSelect && newCarBadge) newCarBadge->SetActive(false);
}

NewCarCounterManager::Entries& NewCarCounterManager::CarParameters() {
    if (!isSorted) SortCarParameters();
    return carParameters;
}

/// Where the whole roster stays in play, the entries that levels force come first, in the order of the levels.
void NewCarCounterManager::SortCarParameters() {
    isSorted = true;
    if (!useDefaultWithForcedVehicles || !LevelsForceEntries()) return;
    // With the roster A, B, C, D and levels that force C, A, C, the result is C, A, B, D: the
    // second C is no longer free and is passed over. C now has index 0 and so counts as unlocked
    // from the start.
    Entries sorted;
    for (const std::string& name : LevelSelectController::Instance()->ForcedVehicleNames()) {
        const auto isFree = [&](const CarSettings& entry) { return !entry.wasFound && entry.name == name; };
        const auto found = std::ranges::find_if(carParameters, isFree);
        if (found == carParameters.end()) continue;
        found->wasFound = true;
        sorted.push_back(*found);
    }
    // Entries are equal when their names are, so names have to be unique: a second entry with a
    // name already placed is left out.
    for (const CarSettings& entry : carParameters)
        if (std::ranges::find(sorted, entry) == sorted.end()) sorted.push_back(entry);
    carParameters = std::move(sorted);
}

void NewCarCounterManager::RegisterValues() {
    CarParameterValues::Init();
    const Entries& entries = CarParameters();
    for (int i = 0; i < int(entries.size()); ++i) {
        CarParameterValues::AddValue(i, CarParameterValues::SPEED, entries[i].speedMultiplier);
        CarParameterValues::AddValue(i, CarParameterValues::WEIGHT, entries[i].weight);
    }
}

// Built once, so later changes to the roster do not reach the lists. Special comes before gems: an
// entry that is both goes to specialCars.
void NewCarCounterManager::InitCarParametersList() {
    if (std::exchange(areListsReady, true)) return;
    for (int i = 0; i < int(CarParameters().size()); ++i) {
        const CarSettings& entry = carParameters[i];
        (entry.ItsIAP() ? specialCars : entry.isUnlockedByGems ? gemsCars : normalCars).push_back(i);
    }
}

const std::vector<int>& NewCarCounterManager::NormalCarParameters() {
    InitCarParametersList();
    return normalCars;
}

const std::vector<int>& NewCarCounterManager::GemsCarParameters() {
    InitCarParametersList();
    return gemsCars;
}

const std::vector<int>& NewCarCounterManager::InAppCarParameters() {
    InitCarParametersList();
    return specialCars;
}

int NewCarCounterManager::CarParametersID(const CarSettings& entry) {
    const auto found = std::ranges::find(CarParameters(), entry);
    return found == carParameters.end() ? 0 : int(found - carParameters.begin());
}

const NewCarCounterManager::CarSettings& NewCarCounterManager::SelectedCarSettings() {
    // Returned when the stored index is not on the roster. It counts as a normal entry without
    // bonuses, so callers need no null check.
    static const CarSettings none;
    return IsOnRoster(SelectedCarID()) ? carParameters[SelectedCarID()] : none;
}

bool NewCarCounterManager::IsCrossPromoOnList(DisplayAppEnumType appType) {
    return std::ranges::count(CarParameters(), appType, &CarSettings::crossPromoType) > 0;
}

int NewCarCounterManager::CrossPromoOrderIndex(DisplayAppEnumType crossPromo) {
    const auto found = std::ranges::find(crossPromoOrder, crossPromo);
    // Taken before push_back, which may invalidate the iterator. For an absent app the distance is
    // the old size and thus its new place: 3 when three apps were listed.
    const int index = int(found - crossPromoOrder.begin());
    if (found == crossPromoOrder.end()) crossPromoOrder.push_back(crossPromo);
    return index;
}

static std::string UnlockKey(int carID) {
    return "cu" + std::to_string(carID);
}

void NewCarCounterManager::MarkUnlocked(int carID) {
    SettingsStore::SetInt(UnlockKey(carID), 1);
}

bool NewCarCounterManager::IsUnlockStored(int carID) {
    return SettingsStore::GetInt(UnlockKey(carID)) == 1;
}

// Index 0 needs no stored value, which gives SelectLastUnlockedCar its fallback. In a marketing
// build even an index off the roster gives true, so this does not replace a range check.
bool NewCarCounterManager::IsCarUnlocked(int carID) {
    if (DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD) || carID == 0) return true;
    if (!IsOnRoster(carID)) return false;
    if (carParameters[carID].ItsSocial() && TQPluginsBinding::IsInReview()) return true;
    return IsUnlockStored(carID);
}

/// An entry on trial stays until it was driven, and a resumed race goes on with the one that began it.
bool NewCarCounterManager::CanStaySelected(int carID) {
    return IsCarUnlocked(carID) || IsCarUnlockedTemporary(carID) || (ReviveController::ItsRevive && IsOnRoster(carID));
}

void NewCarCounterManager::SelectLastUnlockedCar() {
    if (LevelsForceEntries()) {
        // On a level that forces an entry, the player's own choice goes first while it is
        // unlocked, except when a new level is to begin with the forced one. SelectForcedCar gets
        // false because ChangeCar below does the loading.
        const bool isNewLevel = forceDefaultCarOnNewLevel && DoForceDefaultCarOnNewLevel();
        if (!isNewLevel && OverrideCarIAP() != -1 && IsCarUnlocked(OverrideCarIAP()))
            SetSelectedCarID(OverrideCarIAP());
        else
            SelectForcedCar(false);
    }
    SetDoForceDefaultCarOnNewLevel(false);
    int carID = SelectedCarID();
    // When entry 5 was tried after 2 and its trial is spent, 5 cannot stay and 2 comes back. With
    // nothing noted, the index is -1, which is not unlocked, and 0 is taken.
    if (!CanStaySelected(carID)) carID = IsCarUnlocked(lastSelectedUnlockedCar) ? int(lastSelectedUnlockedCar) : 0;
    ChangeCar(carID, false);
}

// Drops the player's override. A locked entry is unlocked for good here, not just for the level.
void NewCarCounterManager::SelectForcedCar(bool loadCar) {
    if (!LevelsForceEntries()) return;
    SetOverrideCarIAP(-1);
    const auto& level = LevelSelectController::Instance()->LoopLevelSettings();
    const bool isForApple = ProjectTypeHelper::Is({Edition20}) && Device::facts.platform == Platform::Apple;
    CarSettings forced;
    forced.name = isForApple && !level.forcedHeroIOS.empty() ? level.forcedHeroIOS : level.forcedHero;
    // Entries compare by name, so one with just its name set is enough for the search; an unknown
    // name gives index 0.
    const int carID = CarParametersID(forced);
    SetSelectedCarID(carID);
    if (!IsCarUnlocked(carID)) {
        StoreUnlock(carID);
        const auto* popup = UnlockCarNotification::Instance();
        if (popup && popup->CanUseAsPopup()) ShowUnlockedCarNotification(carID, true);
    }
    if (loadCar) ChangeCar(carID, false);
}

bool NewCarCounterManager::ChangeCar(int carID, bool wasFromClick) {
    if (GameManager::inGameplay || GameManager::wasInGameplay || !IsOnRoster(carID)) return false;
    const CarSettings& entry = carParameters[carID];
    const bool isForcedLevel = LevelsForceEntries();
    if (wasFromClick && carID == SelectedCarID()) {
        if (!isForcedLevel || !entry.ItsIAP()) return false;
        // This does not loop: SelectForcedCar calls back with wasFromClick false, which passes
        // this block.
        SelectForcedCar(true);  // a second tap gives the special entry back
        return true;
    }
    // Has to come before the new index is stored. Only unlocked entries are noted: trying 5 after
    // 2 notes 2, and picking 7 next leaves it at 2.
    if (IsCarUnlocked(SelectedCarID())) lastSelectedUnlockedCar = SelectedCarID();
    SetSelectedCarID(carID);
    if (wasFromClick) EndAnnouncement(carID);  // nobody offers what is in use
    // With the whole roster in play, each choice is kept over the level's entry. Otherwise only a
    // special one is, for SelectLastUnlockedCar to restore in a later scene.
    if (useDefaultWithForcedVehicles) {
        SetOverrideCarIAP(carID);
    } else {
        UI::CarSelect::CarSelectPanel::ShowSliderOnID = carID;
        if (isForcedLevel && entry.ItsIAP()) SetOverrideCarIAP(carID);
    }
    Load(entry);
    return true;
}

// A normal entry matches nothing and gives null. With several special entries of one network or
// app, the first in the roster supplies the bonuses, whichever is selected; the network decides
// when an entry has both.
const NewCarCounterManager::CarSettings* NewCarCounterManager::SpecialEntryLikeSelected() {
    const CarSettings& selected = SelectedCarSettings();
    for (int carID : InAppCarParameters()) {
        const CarSettings& entry = carParameters[carID];
        if (selected.ItsSocial() ? entry.socialType == selected.socialType
                                 : selected.ItsCrossPromo() && entry.crossPromoType == selected.crossPromoType)
            return &entry;
    }
    return nullptr;
}

bool NewCarCounterManager::CanAddMoreCoins() {
    const CarSettings* special = SpecialEntryLikeSelected();
    return special && special->addMoreCoins;
}

// A factor set on a normal entry has no effect here: only special entries are searched, and the
// others get 1.
float NewCarCounterManager::AddMoreBoostFactor() {
    const CarSettings* special = SpecialEntryLikeSelected();
    return special ? special->addMoreBoostFactor : 1;
}

DESCRIBE(NewCarCounterManager::CarSettings) {
    FIELDS(name, displayNameKey, sprite, speedMultiplier, weight, weightCustomForGame, itsWideVehicle, isUnlockedByGems,
           addMoreCoins, addMoreBoostFactor, socialType, crossPromoType);
}

DESCRIBE(NewCarCounterManager, Component) {
    FIELDS(carParameters, selectCarAfterUnlocked, timerObject, noTimerObject, timerTxt, unlockingCarIcon,
           _timeIntervalForNewCar, UnlockCarByGemsValues, crossPromoOrder, newCarBadge, forceDefaultCarOnNewLevel,
           useDefaultWithForcedVehicles, autoPlayAndBoost);
    OPERATIONS(TeleportAtTheEnd);
}
