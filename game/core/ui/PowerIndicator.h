#pragma once
#include "engine/math/Curve.h"
#include "game/core/ui/BoardManager.h"

namespace engine {
class UiGraphic;
class UiText;
}  // namespace engine
class GuiRectAnim;

/// A swinging needle whose place at the start of the run gives the run's power. A perfect hit earns coins.
class PowerIndicator : public engine::Component {
public:
    static inline engine::Static<float> power{1};  ///< of the next run, 0.1..1

    float minPower = 0.5f;
    float maxPower = 1.02f;                           ///< above 1: a perfect hit need not be exact
    float currentAngle = 0;                           ///< degrees
    engine::Ref<engine::SceneObject> indicator;       ///< the needle
    engine::Ref<engine::SceneObject> indicatorXOnly;  ///< follows the first movement only
    bool powerFromCurve = false;
    engine::Curve powerCurve;
    engine::Curve angleCurve;
    float speed = 1;
    bool useSpeedPerLevelCurve = false;
    engine::Curve speedPerLevelCurve;
    float t = 0;  ///< seconds into the curves
    bool gameplayStarted = false;
    engine::Ref<engine::UiText> powetTxt;
    engine::Ref<GuiRectAnim> rectAnim;
    int perfectHitCoins = 100;
    engine::Ref<GuiRectAnim> perfectHitRewardAnim;

    // The needle slides in place of turning.
    bool changePosition = false;
    engine::Curve positionNormalizeCurve;
    engine::Vector3 minPos, maxPos;
    bool addChangePosition2 = false;
    engine::Curve positionNormalizeCurve2;
    engine::Vector3 minPos2, maxPos2;

    bool changeImageColor = false;
    engine::Ref<engine::UiGraphic> imageToColorChange;
    engine::Gradient colorCurve;
    engine::Vector3 currPosition;
    engine::Ref<engine::SceneObject> disableImmediatelyOnGameplayStart;

    void ForceShow();
    /// Catches the needle as the start of a run does.
    void ForceStop();
    /// Puts what the needle points at into `power`.
    void CalculatePower();

    void OnStart() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    void SetPerfectHitCoins();
    void MoveNeedle();
    void HandleGameplayStart();
    void HandleBoardShow(BoardManager::Board board);
    engine::Routine HideLater();
};
