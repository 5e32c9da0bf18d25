#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiText;
}

/// A mark that pops up when its slot is chosen and shrinks away afterwards.
class UIRadarTarget : public engine::Component {
public:
    engine::Ref<engine::SceneObject> icon;
    engine::Ref<engine::UiText> text;
    engine::Vector3 scaleUp{1.2f, 1.2f, 1.2f};

    /// To be called each frame.
    void State(bool active);
};
