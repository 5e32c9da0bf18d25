#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"
#include "game/level/bubbles/IBubblePlacer.h"

/// A character with one or more heads, of which the first visible one speaks.
class BubbleSpeaker : public engine::Component, public IBubblePlacer {
public:
    Refs<engine::SceneObject> heads;

    engine::SceneObject* GetHead() const override;
    bool IsHead() const override { return !heads.empty() && heads.front(); }
};
