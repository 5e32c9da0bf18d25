#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
class Sprite;
}

/// Shows the picture of the current level on its image.
class SceneSpriteSetter : public engine::Component {
public:
    Refs<engine::Sprite> spritesByScene;  ///< by level; the last one also stands for all later levels

    void SetSpriteForCurrentScene();

    void OnCreate() override { SetSpriteForCurrentScene(); }
};
