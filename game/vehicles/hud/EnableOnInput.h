#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

class AnimatedObject;

/// Shows when the player touches or lets go of the screen, in another way while a 2D car is in the air.
class EnableOnInput : public engine::Component {
public:
    engine::SceneEvent<> MouseButtonDownEvent, MouseButtonUpEvent;
    bool disableOnMarketing = false;  ///< off in marketing builds
    float olderTouch = 0;             ///< seconds after which a finger that was down before counts; 0 = never
    engine::Ref<AnimatedObject> inputAnim;
    engine::Ref<engine::SceneObject> inputDownObject, inputUpObject;  ///< work as a pair
    engine::Ref<AnimatedObject> inAirAnim;
    engine::Ref<engine::SceneObject> inAirContent;
    engine::Ref<engine::SceneObject> inputDownInAirObject, inputUpInAirObject;

    void OnStart() override;
    void OnUpdate() override;

private:
    void FollowCar();
    void Press(bool down);
    void CountOlderTouch();

    float olderTouchLeft = 0;
    bool inAirState = false;
    bool useObjects = false, useAirObjects = false, useEvents = false;
};
