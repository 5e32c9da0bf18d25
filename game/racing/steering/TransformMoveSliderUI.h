#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/level/Refs.h"

namespace engine {
class Slider;
}
class AnimatedObject;
class GuiRectAnim;
class TransformMoveOnInput;

/// The bar that shows how the player steers on the recorded road, with a hand that explains it before the start.
class TransformMoveSliderUI : public Utils::SceneSingleton<TransformMoveSliderUI> {
public:
    bool hideWhenMoveDisbaled = true;  ///< at the end of the run
    Refs<GuiRectAnim> hideGuiAnims;    ///< the bar
    bool useCurrentValue = true;       ///< shows where the vehicle is, else where it is to go
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::SceneObject> middleObject;        ///< a steering wheel
    float middleObjectRotMax = 360;                       ///< degrees
    bool middleObjectUseCurretRotation = true;            ///< turns with the vehicle, else with its place
    engine::Ref<engine::SceneObject> sliderIconToRevert;  ///< goes back to its place when the race begins
    Refs<GuiRectAnim> tutorialGuiAnims;                   ///< the hand
    Refs<AnimatedObject> tutorialAnims;                   ///< moves it

    void Show(bool showTutorialHand, bool itsFromRevive);
    void Hide();

    void Init(TransformMoveOnInput* steering);
    void OnTargetAndCurrentAndRotateFactors(float targetFactor, float currentFactor, float currentRotateFactor);
    void BoardShow(BoardManager::Board board);
    void SimpleTutorialSecondTutorialSteep(int step);
    void SimpleTutorialHideTutorial();

    void OnCreate() override;

private:
    void ShowTutorialHand(bool itsFromRevive);
    void HideTutorialHand();
    void RevertIcon();

    engine::Vector3 sliderIconDefPos;
    bool revertSliderIconPos = false;
    bool isInSimpleTutorial = false;
};
