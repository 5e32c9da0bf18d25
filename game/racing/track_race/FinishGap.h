#pragma once
#include "engine/scene/Component.h"
#include "engine/ui/UiText.h"
#include "game/level/Refs.h"

class AnimatedObject;

/// Tells whoever comes in behind the winner by how much: "0.6 s behind!".
class FinishGap : public engine::Component {
public:
    Refs<engine::UiText> texts;
    Refs<AnimatedObject> anims;  ///< start with it

    void OnFinish();

    void OnCreate() override;
};
