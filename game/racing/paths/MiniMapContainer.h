#pragma once
#include "engine/ui/UiText.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

/// The place on the screen where levels hang their minimap. Shows the player's distance beside it during a race.
class MiniMapContainer : public Utils::SceneSingleton<MiniMapContainer> {
public:
    static inline engine::Static<engine::Ref<engine::SceneObject>> MiniMapParents;

    engine::Ref<engine::SceneObject> miniMapParent;  ///< else the own object
    Refs<engine::UiText> counterTxt;

    void AnimStarted(float, float) { SetEnabled(true); }
    void AnimStoped() { SetEnabled(false); }

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    int currentDistance = -1;  ///< metres, as shown
};
