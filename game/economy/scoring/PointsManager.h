#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Keeps the score of a run.
class PointsManager : public Utils::SceneSingleton<PointsManager> {
public:
    bool pointsNotificationCorutineRunning = false;  ///< notices are still being shown

    void StartCheckingPoints() {}
    void StartAddAirTimePoints() {}
    void StopAirTimePoints() {}
    void AddDriftPoints() {}
    void CancelDrift() {}
    void AddJumpSpeedPoints(float speed) { (void)speed; }
    void AddDistancePoints(float metres) { (void)metres; }
    void AddTotalDistancePoints(float metres) { (void)metres; }
    void ShowHitNotification(const engine::Vector3& hitPos, bool showNotifWithCoinsMultiplier) {
        (void)hitPos, (void)showNotifWithCoinsMultiplier;
    }
    void SetSpeedUp(bool state, bool skipNotifications, bool fromSkip) {
        (void)state, (void)skipNotifications, (void)fromSkip;
    }
};
