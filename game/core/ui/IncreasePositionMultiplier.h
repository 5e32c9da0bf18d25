#pragma once
#include "engine/scene/Component.h"

class AnimatedObject;
class GuiRectAnim;

/// Makes a hint swing wider while the player does nothing.
class IncreasePositionMultiplier : public engine::Component {
public:
    // The object must stay between these two; none: anywhere.
    engine::Ref<engine::SceneObject> startAreaPoint;  ///< left, top
    engine::Ref<engine::SceneObject> endAreaPoint;    ///< right, bottom
    float idleTimeToStart = 5;                        ///< seconds of game time
    float targetPositionCurveMultiplier = 2;
    float increaseSpeed = 1, decreaseSpeed = 1;

    void StartTime();

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Wait();
    void Grow();
    bool IsInArea() const;

    engine::Ref<AnimatedObject> anim;
    engine::Ref<GuiRectAnim> panel;  ///< above it, if any
    float startMultiplier = 1;
    double timeToStart = 0;
    bool isWaiting = false, isGrowing = false;
};
