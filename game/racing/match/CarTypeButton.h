#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/racing/match/CarTypeEnum.h"

class CarType;
namespace engine {
class Button;
class Sprite;
class UiImage;
}  // namespace engine

/// Switches the player to one vehicle type during the match race.
class CarTypeButton : public engine::Component {
public:
    engine::Ref<engine::Button> button;               ///< else the one on the own object
    engine::Ref<engine::SceneObject> selectedObject;  ///< shown while the player drives that type; optional
    engine::Ref<engine::UiImage> image;               ///< with a tween that turns it
    engine::Ref<engine::UiImage> imageTall;           ///< in place of the other one for tall types; optional
    std::vector<CarTypeEnum> carTypeEnumTall;

    /// Shows a vehicle; can't be pressed until it is enabled.
    void Init(const CarType* carType);
    void EnableButton(bool isSelected);
    void SelectButton(bool state);
    engine::Sprite* ButtonSprite() const;
    void SetButtonSprite(engine::Sprite* sprite);

    void OnCreate() override;

private:
    void ButtonClick();
    void CarTypeChangedEvent(CarType* carType, bool itsPerfect, int perfectCount);

    CarTypeEnum carTypeEnum{};
};
