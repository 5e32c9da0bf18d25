#pragma once
#include "engine/scene/Component.h"

/// Where the vehicle waits for the run.
class StartingPlayerLocation : public engine::Component {
public:
    void SetPlayerTransform(engine::SceneObject* player) { player->SetPose(Position(), Rotation()); }
};
