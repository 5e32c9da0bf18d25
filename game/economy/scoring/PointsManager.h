#pragma once
#include <array>
#include <deque>
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class GuiRectAnim;
class HitPointAnim;
namespace engine {
class Body;
class UiText;
}  // namespace engine

/// Keeps the score of a run: turns in the air, one running streak, speed, distances and hits.
/// Every score is shown and goes to the result page as coins. Tracks turns and streaks while it is enabled.
class PointsManager : public Utils::SceneSingleton<PointsManager> {
public:
    enum class PointsType : int32_t {
        barrelRolls,
        frontFlips,
        backFlips,
        airTime,
        jumpSpeed,
        landingDistance,
        totalDistance,
        hit,
        drift,
        none
    };
    template <class T>
    using PerType = std::array<T, size_t(PointsType::none) + 1>;

    /// One line that waits to be shown.
    struct PointsNotification {
        PointsType pointsType = PointsType::none;
        int txtVal = 0;  ///< points of one occurrence
    };

    PerType<std::string> pointTypeLabelsKeys{"barrel_roll",      "front_flip",     "back_flip", "airTime", "jump_speed",
                                             "landing_distance", "total_distance", "hit",       "drift",   ""};
    PerType<float> pointsToCoinsFactor{};  ///< coins for each turn, second of a streak, km/h, metre or hit
    PerType<bool> enabledPointsType{};
    PerType<int> currentPoints{};  ///< turns shown so far, sum of the hits, else the last score
    std::vector<PointsType> notSkippablePointsTypes{PointsType::totalDistance};
    bool useAirTimeInsteadDrift = true;  ///< what a streak is
    float driftPointsThreshold = 10;     ///< a streak scores beyond that many points
    float driftPointsMultiuplier = 4;    ///< points of a streak per second
    float value360f = 360;               ///< degrees of one turn
    std::string stringForamt = "N0";
    engine::Ref<engine::UiText> notificationTxtLabel, notificationTxtValue;
    engine::Ref<GuiRectAnim> notificationAnim;
    engine::Ref<engine::UiText> driftNotificationTxtLabel, driftNotificationTxtValue;
    engine::Ref<GuiRectAnim> driftNotificationAnim;
    std::vector<engine::Ref<HitPointAnim>> hitNotificationAnimBuffer;  ///< used in turn, but for the first

    bool pointsNotificationCorutineRunning = false;  ///< notices are still being shown
    PointsType currentShownNotificationType = PointsType::none;
    bool drifting = false;  ///< a streak runs
    float currentDriftPoints = 0, totalDriftPoints = 0;

    /// The body whose turns count.
    void ChangeTargetTrans(engine::Body* target);
    void StartCheckingPoints();

    void StartAddAirTimePoints();
    void StopAirTimePoints();
    void AddDriftPoints();
    void CancelDrift();
    /// Whichever kind it is.
    void EndStreak();

    void AddJumpSpeedPoints(float speedInKMPH);
    void AddDistancePoints(float meters);
    void AddTotalDistancePoints(float meters);
    /// The score, not metres.
    int GetCurrentTotalDistance() const { return currentPoints[size_t(PointsType::totalDistance)]; }

    /// A hit of the usual worth.
    void ShowHitNotification(const engine::Vector3& hitPos, bool showNotifWithCoinsMultiplier);
    /// Without points it draws their number, 0.5 to 1.5 times the usual worth, unless they may be negative.
    void ShowHitNotification(const engine::Vector3& hitPos, int points, bool showNotifWithCoinsMultiplier,
                             bool canUseNegativePoints);

    /// Hurries the notifications at the end of a run.
    void SetSpeedUp(bool state, bool skipNotifications, bool fromSkip);
    void ShowPointsNotification(PointsType pointsType, int txtVal);
    std::string PointLabelString(PointsType pointType, bool upperCase) const;
    void ShowDriftNotification();
    void HideDriftNotification();

    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    void GameplayStarted() { addedTotalDistance = false; }
    void GameplayStopped();

    PointsType StreakType() const { return useAirTimeInsteadDrift ? PointsType::airTime : PointsType::drift; }
    bool Scores(PointsType type) const { return enabledPointsType[size_t(type)]; }
    float Factor(PointsType type) const { return pointsToCoinsFactor[size_t(type)]; }
    int& Points(PointsType type) { return currentPoints[size_t(type)]; }
    static void AddToPage(int points);

    void TrackTurns();
    void NotifyTurns();
    bool NotifyTurns(PointsType type, float turns);
    void StartStreak();
    void GrowStreak();
    void AddDistance(PointsType type, float meters, bool& wasAdded);
    void PopUpHit(const engine::Vector3& hitPos, int points, bool showNotifWithCoinsMultiplier);

    engine::Routine ShowNotifications();
    bool CanSkip(PointsType type) const;
    bool NextIsAnother(PointsType type) const;
    void ShowNotification(PointsType type, int points) const;

    engine::Ref<engine::SceneObject> targetParent;
    engine::Ref<engine::Body> targetRigid;
    // Degrees turned each way.
    float sumOfRotationBarrelRollLeft = 0, sumOfRotationBarrelRollRight = 0;
    float sumOfRotationFrontFlip = 0, sumOfRotationBackFlip = 0;
    bool addedLandingDistance = false, addedTotalDistance = false;

    std::deque<PointsNotification> pointsNotificationQueue;
    int currentPointsMultiplier = 1;  ///< occurrences in a row that the shown notification stands for
    bool speedUp = false, allowSkipNotifications = false, itsFromSkip = false;
    float notificationAnimSpeed = 1;  ///< of the panel when nothing hurries
    int hitNotificationAnimBufferIndex = 0;
};
