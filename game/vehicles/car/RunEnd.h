#pragma once
#include "engine/math/Vector.h"
#include "engine/scene/Routine.h"

class RearWheelDrive;

/// What comes once a run is decided: the distance is booked, a win is cheered, what still moves is seen to its rest;
/// then follow the ad break, the points, the cutscene and the result page.
class RunEnd {
public:
    explicit RunEnd(RearWheelDrive& ofVehicle) : vehicle(ofVehicle) {}

    /// From here on the distance stands: counter, score and result page name this one number.
    void Book();
    bool IsBooked() const { return isBooked; }
    /// A flag, or the figure that some vehicles leave, where the way ended.
    void MarkPlace(bool withFlag) const;
    /// The way to the result page, once. `itsFromSkip`: given up, drowned or destroyed.
    engine::Routine Show(bool itsFromSkip);

private:
    void ShowHappyEnding(const engine::Vector3& place) const;
    void Cheer(bool itsFromSkip) const;
    engine::Routine SeeToRest(bool itsFromSkip) const;
    bool IsMoving() const;

    RearWheelDrive& vehicle;
    bool isBooked = false;
};
