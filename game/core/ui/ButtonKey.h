#pragma once
#include "engine/scene/Component.h"

/// Lets a key press the button of its object.
class ButtonKey : public engine::Component {
public:
    bool useOnlyInEditor = true;  ///< while authoring; never in the game
    int key = 0;                  ///< code as in engine/input/Keys.h; 0 = none

    void DoButtonAction();

    void OnCreate() override;
    void OnUpdate() override;
};
