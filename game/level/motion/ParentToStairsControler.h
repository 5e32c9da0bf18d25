#pragma once
#include "engine/scene/Component.h"

/// A prop that rides on the moving stairs below it during the run, until the vehicle comes or the run ends.
class ParentToStairsControler : public engine::Component {
public:
    engine::Ref<engine::SceneObject> raycastPoint;  ///< from where it looks down for the stairs

    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void LookForStairs();
    void DropOff();

    bool waitForGameplay = true;  ///< no stairs found yet
};
