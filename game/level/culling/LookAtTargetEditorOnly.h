#pragma once
#include "engine/scene/Component.h"

/// Helps to place things while a level is made; gone once the game runs.
class LookAtTargetEditorOnly : public engine::Component {
public:
    engine::Ref<engine::SceneObject> targetLookAt, targetPos;

    void OnStart() override { Host()->SetActive(false); }
};
