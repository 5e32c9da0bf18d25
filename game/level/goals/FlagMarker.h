#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The flag where the vehicle came to rest.
class FlagMarker : public Utils::SceneSingleton<FlagMarker> {
public:
    void Show(const engine::Vector3& position, engine::SceneObject* ground) { (void)position, (void)ground; }
};
