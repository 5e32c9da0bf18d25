#pragma once
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Body;
}

/// Keeps the score of a run.
class PointsManager : public Utils::SceneSingleton<PointsManager> {
public:
    enum class PointsType : int32_t {
        barrelRolls, frontFlips, backFlips, airTime, jumpSpeed, landingDistance, totalDistance, hit, drift, none
    };

    bool pointsNotificationCorutineRunning = false;  ///< notices are still being shown

    /// The body whose turns count.
    void ChangeTargetTrans(engine::Body* target) { (void)target; }
    void StartCheckingPoints() {}
    void StartAddAirTimePoints() {}
    void StopAirTimePoints() {}
    void AddDriftPoints() {}
    void CancelDrift() {}
    void AddJumpSpeedPoints(float speed) { (void)speed; }
    void AddDistancePoints(float metres) { (void)metres; }
    void AddTotalDistancePoints(float metres) { (void)metres; }
    int GetCurrentTotalDistance() const { return 0; }
    void ShowHitNotification(const engine::Vector3& hitPos, bool showNotifWithCoinsMultiplier) {
        (void)hitPos, (void)showNotifWithCoinsMultiplier;
    }
    void ShowHitNotification(const engine::Vector3& hitPos, int points, bool showNotifWithCoinsMultiplier,
                             bool canUseNegativePoints) {
        (void)hitPos, (void)points, (void)showNotifWithCoinsMultiplier, (void)canUseNegativePoints;
    }
    void SetSpeedUp(bool state, bool skipNotifications, bool fromSkip) {
        (void)state, (void)skipNotifications, (void)fromSkip;
    }
};
