#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Routine.h"

class RearWheelDrive;

/// What comes once the vehicle has landed: it brakes, comes to rest, and the run ends; then the distance is booked, a
/// win is cheered, and an ad break, the points and a cutscene lead to the result page.
class RunEnd {
public:
    explicit RunEnd(RearWheelDrive& ofVehicle) : vehicle(ofVehicle) {}

    /// The landing, once.
    void StartBraking();
    /// Where the flight ended, for the speedometer and the score.
    void BookLanding() const;
    /// The run is over, once. The flag stands where the vehicle came to rest by itself.
    void End(bool withFlag);
    /// From here on the distance stands: counter, score and result page name this one number.
    void Book();
    bool IsBooked() const { return isBooked; }
    /// The way to the result page, once. `itsFromSkip`: given up, drowned or destroyed.
    engine::Routine Show(bool itsFromSkip);

private:
    void LoseWheels() const;
    void LoseParts() const;
    engine::Routine Brake();
    engine::Routine WaitForBones() const;
    engine::Routine WaitForRest() const;
    engine::Routine WaitForSlowVehicle() const;
    bool IsGoalNear() const;
    bool EndAtFinish();
    bool EndLiveOps();
    void MarkPlace(bool withFlag) const;
    void ShowHappyEnding(const engine::Vector3& place) const;
    void Cheer(bool itsFromSkip) const;
    engine::Routine ShowAdBreak() const;

    RearWheelDrive& vehicle;
    bool isBooked = false;
};
