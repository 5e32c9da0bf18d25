#pragma once
#include "engine/scene/Component.h"

class AnimatedObject;

/// Points out an opponent until the level is won.
class EnemyIndicator : public engine::Component {
public:
    engine::Ref<AnimatedObject> scale, moving;

    void OnCreate() override;
    void OnUpdate() override;

private:
    void StartScale();
};
