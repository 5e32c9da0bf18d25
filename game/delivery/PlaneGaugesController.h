#pragma once
#include "engine/scene/Component.h"

class CustomIndicator;
class RailcarController;
class TrainContainer;

/// The instruments of a plane: speed, altitude and heading.
class PlaneGaugesController : public engine::Component {
public:
    engine::Ref<CustomIndicator> speedIndicator, altitudeIndicator, altitudeIndicator2, headingIndicator;
    float seaYPosition = 0;  ///< height of the sea in the world, metres

    engine::Ref<RailcarController> railcarController;
    engine::Ref<TrainContainer> trainContainer;
    engine::Ref<engine::SceneObject> planeTrans;
    bool startUpdate = false;
    float speedValue = 0, altitudeValue = 0, headingValue = 0;

    float CalculateSpeed() const;
    float CalculateAltitude() const;  ///< feet
    float CalculateHeading() const;   ///< 0..1 from north over east

    void OnStart() override { StartRoutine(BindVehicle()); }
    void OnUpdate() override;

private:
    engine::Routine BindVehicle();
};
