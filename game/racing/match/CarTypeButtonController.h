#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

class CarType;
class CarTypeButton;

/// The bar with a button for each vehicle that the level offers.
class CarTypeButtonController : public engine::Component {
public:
    engine::Ref<CarTypeButton> originalButton;  ///< template, hidden

    /// Brings the bar back to its place.
    void SetZeroPos() { Host()->SetLocalPosition({}); }

    void OnCreate() override;

private:
    void LevelCreatedEvent(CarType* player, CarType* opponent, const Refs<CarType>& availableCars);
    void LevelStartedEvent(CarType* player, CarType* opponent, const Refs<CarType>& availableCars);

    Refs<CarTypeButton> buttons;  ///< used level after level
};
