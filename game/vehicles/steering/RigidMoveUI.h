#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Slider;
class UiText;
}  // namespace engine
class GuiRectAnim;
class RigidMoveOnInput;

/// The slider for sideways steering, with displays of where the vehicle is to go and where it is.
class RigidMoveUI : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    bool startGameOnFirstClick = false;  ///< the first move of the slider starts the run
    bool hideWhenMoveDisbaled = true;
    Refs<GuiRectAnim> guiAnims;
    bool useOnlySlider = true;
    engine::Ref<engine::Slider> slider, sliderTarget, sliderCurrent;
    bool middleObjectUseCurretRotation = true;
    engine::Ref<engine::SceneObject> middleObject;  ///< a steering wheel
    float middleObjectRotMax = 360;                 ///< degrees
    engine::Ref<engine::UiText> testVariantID, testVariantID2;
    Refs<engine::SceneObject> middleObjects;  ///< other looks of it
    engine::Ref<engine::SceneObject> sliderBackgroundOrigin;
    Refs<engine::SceneObject> sliderBackgroundTrans;  ///< its places for the other looks

    engine::Ref<RigidMoveOnInput> controller;

    void Init(RigidMoveOnInput* announced);
    void StartSteering() {}
    void StopSteering();
    void OnTargetAndCurrentFactor(float targetFactor, float currentFactor, float currentRotateFactor);
    void OnSliderValueChanged(float value);
    void StartGameplay();
    void RefreshType();
    void TestToggleTypeSwitch();

    void OnCreate() override;
    void OnUpdate() override;

private:
    struct Placement {
        engine::Vector3 position, scale;
        engine::Quaternion rotation;
    };
    static Placement PlacementOf(const engine::SceneObject& object);

    Placement defaultBackground;
    bool gameWasStarted = false;
};
