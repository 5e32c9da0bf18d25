#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

class AnimatedObject;

/// Shows when the player touches or lets go of the screen, in another way while a 2D car is in the air.
class EnableOnInput : public engine::Component {
public:
    engine::SceneEvent<> MouseButtonDownEvent, MouseButtonUpEvent;
    bool disableOnMarketing = false;  ///< off in marketing builds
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

    bool inAirState = false;
    bool useObjects = false, useAirObjects = false, useEvents = false;
};
