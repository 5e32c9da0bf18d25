#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

/// Shows the object that is named like the selected character, else those named "Other".
class SuperheroActivator : public engine::Component {
public:
    Refs<engine::SceneObject> childs;

    void OnEnable() override;
};
