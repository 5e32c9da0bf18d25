#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneEvent.h"
#include "game/core/flow/SceneSingleton.h"

class AnimatedObject;
class GuiRectAnim;
class PlanePassenger;
namespace engine {
class Camera;
class Sprite;
class UiText;
}  // namespace engine

/// The service on board: between two stops passengers ask for things, and whoever is served in time pays for it.
class CabinServiceManager : public Utils::SceneSingleton<CabinServiceManager> {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using NeedEvent = engine::SceneEvent<PlanePassenger*>;
    static constexpr const char* PREF_KEY_NEED_UNLOCK_PREFIX = "CabinService_NeedUnlocked_";

    /// One kind of need; its place in the table is its id.
    struct NeedInfo {
        engine::Ref<engine::Sprite> sprite;
        std::string name;
        float needDuration = 5;  ///< seconds to serve it
        int rewardPerNeed = 50;  ///< coins
        int audioClipIDOnStartNeed = -1, audioClipIDOnFailNeed = -1, audioClipIDOnResolveNeed = -1;  ///< -1: none
        int coinsPrice = 0;  ///< below 1: unlocked from the start
        // Of the popup: serve, buy for coins, unlock by a video, "not yet".
        Object needButton, unlockButton, unlockButtonRV, blockedContent;
        int blockedBeforeLevelId = 0;  ///< level index; 0: never blocked
        bool isUnlockedRuntime = false;

        bool IsBlocked() const;
    };

    int needsEnabledFromLevel = 0;            ///< level index
    float passengerCountFrequencyFactor = 0;  ///< how much more often a full cabin asks
    Object passengerTemplate;                 ///< the first seat itself; the others are copies
    bool forceSpawnMaxSeatsCount = false;
    Object gridParent;  ///< of the seats; none: the own object
    engine::Ref<GuiRectAnim> popupAnim, CabinServicesButton;
    NeedEvent OnPassengerNeedAppeared, OnPassengerNeedResolved, OnPassengerNeedFailed;
    Object activeNeedNotification;
    engine::Ref<engine::UiText> activeNeedCountLabel;
    float minDelay = 5, maxDelay = 15;  ///< seconds between two needs
    int maxSeatsCount = 24;
    std::vector<engine::Ref<AnimatedObject>> autopilotAnims;  ///< forward when the popup has opened
    std::vector<NeedInfo> needs;
    engine::Ref<engine::Camera> targetCamera;  ///< makes room for the popup; none: the delivery camera

    std::vector<engine::Ref<PlanePassenger>> passengers;  ///< by seat
    float timeToNextNeed = 0;                             ///< seconds
    int lastFlightBonus = 0;                              ///< earned on the leg before
    bool canShowRV = true;                                ///< a need may be offered for a video
    int RVneedID = -1;                                    ///< waits for its video

    /// Logs an error when the scene has none.
    static CabinServiceManager* Instance();

    /// The vehicle has left with its passengers; then: what the leg has earned.
    void FlightStart(int passengersCount, int seatCount, int maxUpgradeSeatCount, bool resetCabinServiceEarnings);
    int EndFlight();
    /// Of the leg that has just ended, also when the next one has begun.
    int GetBonusEarningsToAddOnResultPage() const { return isNextLeg ? lastFlightBonus : _bonusEarnings; }
    int bonusEarnings() const { return _bonusEarnings; }
    /// With the passengers who were on board when the game was left.
    void BringBackEarnings();
    void SetBonusEarnings(int coins) { _bonusEarnings = coins; }
    bool IsFlightActive() const { return isFlightActive; }
    int PassengerCount() const { return passengerCount; }
    int ActiveNeedsCount() const { return _activeNeedsCount; }

    // Needs
    /// The first who waits for it, by seat.
    PlanePassenger* GetPassengerByNeedID(int needID) const;
    PlanePassenger* GetPassengerById(int id) const;
    bool TryResolveNeed(int needID);
    void ResolveNeed(PlanePassenger* passenger);

    // Unlocks
    bool IsNeedUnlocked(int needID) const { return IsNeed(needID) && needs[size_t(needID)].isUnlockedRuntime; }
    int UnlockedNeedsCount() const;
    bool IsNeedForRV(int needID) const;
    /// False when nothing changes.
    bool UnlockNeed(int needID);
    bool LockNeed(int needID);
    void BuyNeedByCoins(int needID);
    void RVSuccess();

    // The popup
    void ShowBoard();
    void HideBoard(bool setCameraImmediately);
    void OnClick_ShowCabineServicesBoard() { ShowBoard(); }
    void OnClick_NeedButton(int needID) { TryResolveNeed(needID); }
    void OnClick_ServePassenger(int passengerId);

    void OnCreate() override;
    void OnUpdate() override;

private:
    void EnsureSpawnedSeats(int requiredSeats);
    bool AddSeat();
    void SetActiveNeedsCount(int count);
    void ScheduleNextNeed();
    void CreateRandomNeed();
    void FailNeed(PlanePassenger& passenger);
    /// A moment later.
    engine::Routine PlayResolveSound(int clip);

    bool IsNeed(int needID) const { return needID >= 0 && needID < int(needs.size()); }
    void InitNeedsUnlockState();
    static void UpdateButtons(const NeedInfo& need, bool isOfferedForVideo);
    bool StoreUnlock(int needID, bool isUnlocked);
    /// False when nothing was bought.
    bool PayForNeed(int needID);
    void ResetCanShowRV() { canShowRV = true; }

    void MoveViewport(float y, bool immediately);
    engine::Routine MoveViewportRoutine(float y);

    int _bonusEarnings = 0;  ///< of this leg
    bool isNextLeg = false;  ///< the earnings of the last one were set aside
    bool isFlightActive = false;
    int passengerCount = 0;
    int _activeNeedsCount = 0;
};
