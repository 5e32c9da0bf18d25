#pragma once
#include "engine/scene/Component.h"

/// Shows a cheap model in place of a shutter until the vehicle of a run comes near.
class ShutterObjectHelper : public engine::Component {
public:
    engine::Ref<engine::SceneObject> simpleObject, shutterObject;
    float switchDistance = 50;  ///< metres

    void OnCreate() override;
    void OnUpdate() override;

private:
    void ShowParts(bool on);
    void HandleGameplayStart() { SetEnabled(true); }
};
