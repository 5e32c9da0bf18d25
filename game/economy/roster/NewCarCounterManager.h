#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/promotion/DisplayAppEnumType.h"

class RearWheelDrive;
namespace engine {
class Sprite;
class UiImage;
class UiText;
}  // namespace engine
namespace Game::Character {
class CharacterContaigner;
}
namespace GameCore::Utils {
class TemplateLoader;
}
namespace Utils::Socials {
enum class SocialTypeEnum : int32_t;
}

/// The roster: the vehicles (or characters) that can be played, which one is selected and which are unlocked.
/// Loads the selected one for each run. Entries are passed around by their index in the roster.
class NewCarCounterManager : public Utils::SceneSingleton<NewCarCounterManager> {
public:
    using SocialTypeEnum = Utils::Socials::SocialTypeEnum;

    /// One entry.
    struct CarSettings {
        std::string name;  ///< also of its template below "Cars/"
        std::string displayNameKey;
        engine::Ref<engine::Sprite> sprite;
        float speedMultiplier = 1;
        float weight = 1000;             ///< kg
        float weightCustomForGame = -1;  ///< above 1: in place of the weight
        bool itsWideVehicle = false;
        bool isUnlockedByGems = false;
        bool addMoreCoins = false;  ///< runs with it pay a bonus
        float addMoreBoostFactor = 1;
        SocialTypeEnum socialType = SocialTypeEnum(-1);              ///< the network whose visit unlocks it
        DisplayAppEnumType crossPromoType = DisplayAppEnumType(-1);  ///< the app whose page unlocks it
        bool wasFound = false;  ///< already placed while the forced entries are put first

        bool ItsSocial() const { return socialType != SocialTypeEnum(-1); }
        bool ItsCrossPromo() const { return crossPromoType != DisplayAppEnumType(-1); }
        bool ItsIAP() const { return ItsSocial() || ItsCrossPromo(); }  ///< a special entry; else a normal one
        bool CanAddMoreBoost() const { return addMoreBoostFactor > 1.005f; }
        /// Whether its reward is offered now.
        bool IsSocialAvailable() const;
        bool CanUseCrossPromo() const;
        bool IsCrossPromoAvailable() const { return CanUseCrossPromo(); }

        bool operator==(const CarSettings& other) const { return name == other.name; }
    };
    using Entries = std::vector<CarSettings>;
    using CarEvent = engine::Event<const CarSettings&>;
    using CarCountEvent = engine::Event<const CarSettings&, int>;

    static inline engine::Static<engine::Event<>> CarManagerInitialized;
    static inline engine::Static<CarEvent> UnlockedCarEvent;
    static inline engine::Static<CarEvent> UnlockedTemporaryCarEvent;  ///< open for one run
    static inline engine::Static<CarEvent> BeforeSelectedCarEvent;     ///< its template is about to load
    static inline engine::Static<CarEvent> SelectedCarEvent;           ///< its vehicle is loaded and set up
    static inline engine::Static<CarCountEvent> WatchedVideoCarEvent;  ///< videos so far, not yet enough
    /// Seconds left until the entry is unlocked by waiting; the start event comes every second.
    static inline engine::Static<CarCountEvent> TimerStartEvent, TimerChangeEvent, TimerEndEvent;

    Entries carParameters{};                                      ///< in the scene's order until first used
    bool selectCarAfterUnlocked = true;                           ///< by waiting
    engine::Ref<engine::SceneObject> timerObject, noTimerObject;  ///< shown while an entry waits, and else
    engine::Ref<engine::UiText> timerTxt;
    engine::Ref<engine::UiImage> unlockingCarIcon;
    int _timeIntervalForNewCar = 43200;  ///< seconds
    std::vector<int> UnlockCarByGemsValues{20, 50, 200, 500, 1000, 2000, 4000};
    std::vector<DisplayAppEnumType> crossPromoOrder;
    engine::Ref<engine::SceneObject> newCarBadge;
    bool forceDefaultCarOnNewLevel = false;     ///< a level begins with its forced entry
    bool useDefaultWithForcedVehicles = false;  ///< the whole roster stays in play on levels that force an entry
    bool autoPlayAndBoost = false;              ///< the screen counts as held

    bool IsCarLoaded = false;
    bool IsInitialized = false;  ///< has started
    engine::Vector3 playerSpawnLocalPos;
    bool useCustomPlayerSpawnPos = false;

    // Entries
    Entries& CarParameters();
    /// 0 when there is none of that name.
    int CarParametersID(const CarSettings& entry);
    const CarSettings& SelectedCarSettings();
    /// Each by index in the roster: normal ones in the order in which they unlock, those for gems, special ones.
    const std::vector<int>& NormalCarParameters();
    const std::vector<int>& GemsCarParameters();
    const std::vector<int>& InAppCarParameters();
    bool IsCrossPromoOnList(DisplayAppEnumType appType);
    /// An absent app joins the order at its end.
    int CrossPromoOrderIndex(DisplayAppEnumType crossPromo);

    // Selection
    int SelectedCarID() { return selectedCar.ValueInt(); }
    void SetSelectedCarID(int carID) { selectedCar.SetInt(carID); }
    int OverrideCarIAP() { return overrideCar.ValueInt(); }  ///< chosen over the level's forced entry; -1 = none
    void SetOverrideCarIAP(int carID) { overrideCar.SetInt(carID); }
    static bool DoForceDefaultCarOnNewLevel() { return doForceDefaultCarOnNewLevel.ValueBool(); }
    static void SetDoForceDefaultCarOnNewLevel(bool force) { doForceDefaultCarOnNewLevel.SetBool(force); }
    bool IsCarUnlocked(int carID);
    /// The player got it; reviewers of the store have others, too.
    static bool IsUnlockStored(int carID);
    /// False when nothing was loaded: during and after a run, for a wrong index, for a click on the selected entry.
    bool ChangeCar(int carID, bool wasFromClick);
    void SelectLastUnlockedCar();
    void SelectForcedCar(bool loadCar);

    // The loaded vehicle
    std::string CurrentLoadingOrLoadedCarName() const { return currentCarName; }
    RearWheelDrive* CarScript() const;  ///< null until it is loaded
    void UpdateTemplateLoaderParent(engine::SceneObject* parent, const engine::Vector3& localPosition,
                                    bool useCustomPosition);
    void TeleportAtTheEnd();
    bool ItsWideVehicle() { return SelectedCarSettings().itsWideVehicle; }
    bool AutoPlayAndBoost() const { return autoPlayAndBoost; }
    bool UseDefaultWithForcedVehicles() const { return useDefaultWithForcedVehicles; }
    bool CanAddMoreCoins();
    bool CanAddMoreBoost() { return AddMoreBoostFactor() > 1.005f; }
    float AddMoreBoostFactor();

    // Unlocked by waiting: one normal entry after the other. Waiting indices count the normal entries.
    int timeIntervalForNewCar();                                  ///< seconds
    int NewCarTimeStart() { return newCarTimeStart.ValueInt(); }  ///< 0 = not started
    void SetNewCarTimeStart(int seconds) { newCarTimeStart.SetInt(seconds); }
    bool FirstCarIsUnlocked() { return firstCarIsUnlocked.ValueBool(); }
    void SetFirstCarIsUnlocked(bool unlocked) { firstCarIsUnlocked.SetBool(unlocked); }
    bool IsCarUnlockedAfterWaiting() { return isCarUnlockedAfterWaiting.ValueInt() > 0; }
    int WaitingForUnlockCarID();
    void SetWaitingForUnlockCarID(int waitingIndex) { waitingForUnlockCar.SetInt(waitingIndex); }
    bool AnyCarIsWaitingForUnlock() { return WaitingEntry() != nullptr; }
    bool NextCarIsWaitingForUnlock() { return NextWaitingEntry() != nullptr; }  ///< a locked one after the first
    bool LastCarIsWaitingForUnlock();
    bool CarWasUnlockedWhenOffline() { return GetSecondsToNextCarUnlock() <= 0; }
    int GetSecondsToNextCarUnlock();
    /// Null when none waits.
    engine::Sprite* CurrentWaitingCarSprite();
    engine::Sprite* NextWaitingCarSprite();
    void StartTimer();
    void UnlockCarAfterWaiting(bool unlockNext, bool forceSelect, bool showUseButton);
    void UnlockFirstWaitingCar(bool selectUnlockedCar);
    void UnlockNextFirstWaitingCar(bool selectUnlockedCar);
    void RefreshTimerForUnlockNextWaitingCar(int currentUnlockedVehicleID);
    int FindNextCarToUnlockAfterWaiting(int currentWaitingIndex);

    // Unlocked by videos
    void UnlockCarByVideo(int carID);
    /// True when the entry is unlocked now.
    bool UnlockCarByVideoSuccess();
    void CancelUnlockCarByVideo() { unlockCarVideoID = -1; }
    int GetVideoCountToUnlock(int vehicleID);
    int GetWatchedVideoCount(int vehicleID) const;
    void SaveWatchedVideoCount(int vehicleID, int value);

    // Opened for one run by a video
    bool CanTryCarByVideo(int carID);
    void TryCarByVideo(int carID);
    void TryCarByVideoSuccess();
    void CancelTryCarByVideo() { tryCarVideoID = -1; }
    bool IsCarUnlockedTemporary(int carID) const;
    void GameStarted();

    // Other ways
    /// By position among the entries for gems.
    int GetUnlockGemsValue(int index) const;
    void UnlockCarManually(int carID, bool selectUnlockedCar);
    void UnlockCarBySocial(SocialTypeEnum socialType);
    void UnlockCarByCrossPromo(DisplayAppEnumType crossPromoType);

    // Locked entries that can be had now
    int GetNewVehiclesCount() { return CrossPromoToUnlockCount() + SocialToUnlockCount() + GemsToUnlockCount(); }
    int CrossPromoToUnlockCount();
    int SocialToUnlockCount();
    int GemsToUnlockCount();

    /// True when the player chooses in the notification whether to use the entry.
    bool ShowUnlockedCarNotification(int carID, bool showUseButton);

    void HandleBoardShow(BoardManager::Board board);

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override { IsCarLoaded = false; }

private:
    DESCRIBED;

    bool IsOnRoster(int carID) { return carID >= 0 && carID < int(CarParameters().size()); }
    bool CanStaySelected(int carID);
    void SortCarParameters();
    void InitCarParametersList();
    void RegisterValues();
    /// The special entry whose bonuses the selected one has; null for normal ones.
    const CarSettings* SpecialEntryLikeSelected();
    template <class Test>
    int CountLocked(Test test);

    void Load(const CarSettings& entry);
    void CarCopied(engine::SceneObject* instance);
    void CarLoaded(engine::SceneObject* instance);
    void CarLoadedFail();
    void LoadFirstCar();
    void FollowWithCamera();
    void CharacterLoaded(Game::Character::CharacterContaigner*);
    void FollowBody();
    static void PlaceCameraAfterRevive();

    void MarkUnlocked(int carID);
    /// The same, and the timer goes on to the next entry if it ran for this one.
    void StoreUnlock(int carID);
    void UnlockByVisit(Entries::iterator entry);

    bool CanWaitForUnlock() const;
    /// Null when there is none.
    const CarSettings* NormalEntry(int waitingIndex);
    const CarSettings* WaitingEntry();
    const CarSettings* NextWaitingEntry();
    void InitTimer();
    void RestartTimerForForcedVehiclesOnce();
    void SkipUnlockedWaitingEntries();
    void RestartTimer();
    void ShowTimer(bool on) const;
    engine::Routine CountDown();
    engine::Routine ShowUnlockedCarNotificationCor(int carID, bool showUseButton);
    void EndAnnouncement(int carID);

    static inline engine::Static<int> lastSelectedUnlockedCar{-1};           ///< the one before; -1 = none
    static inline engine::Static<StoredValue> carOnTrial{"carOnTrial", -1};  ///< the last that a video opened; -1 = none
    static inline engine::Static<std::vector<bool>> videoTryAvailable;  ///< entries open for one run
    static inline engine::Static<StoredValue> doForceDefaultCarOnNewLevel{"_DFDCONL", 0};

    bool isSorted = false;
    bool areListsReady = false;
    std::vector<int> normalCars, gemsCars, specialCars;

    engine::Ref<GameCore::Utils::TemplateLoader> templateLoader;
    engine::Ref<RearWheelDrive> carScript;
    std::string currentCarName;

    StoredValue selectedCar{"selectedCar", 0};
    StoredValue overrideCar{"overrideCar", -1};
    StoredValue waitingForUnlockCar{"waitingForUnlockCar", 1};
    StoredValue newCarTimeStart{"ncts", 0};
    StoredValue firstCarIsUnlocked{"FirstCarIsUnlocked", 0};
    StoredValue isCarUnlockedAfterWaiting{"IsCarUnlockedAfterWaiting", 0};
    StoredValue carToAnnounce{"carToAnnounce", -1};  ///< -1 = none

    int tryCarVideoID = -1, unlockCarVideoID = -1;  ///< whose video runs; -1 = none
    engine::RoutineHandle notification;
};
