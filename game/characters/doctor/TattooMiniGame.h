#pragma once
#include "game/characters/doctor/MiniGameBase.h"

/// Plays as every mini-game does.
class MiniGameTattoo : public MiniGameBase {
public:
    engine::Ref<engine::SpriteRenderer> mask;  ///< kept only
};

/// Plays as every mini-game does.
class TattooMiniGame : public MiniGameBase {};

/// A spot of a tattoo. Nothing works on it yet.
class MiniGameTarget : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> spriteMasks;
    bool done = false;
    float progress = 0;
};
