/*
 * Declares a component that holds animations and two lists of scene objects, with handlers for the
 * end of the boost and of the game.
 */
#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;

/// Shows that the flying boost is used up.
class EndBoostAnims : public engine::Component {
public:
    bool revertOnGameStop = true;
    std::vector<engine::Ref<AnimatedObject>> anims;
    std::vector<engine::Ref<engine::SceneObject>> enableWithAnim, disableWithAnim;

    void OnBoostEnd();
    void OnGameEnd();

    void OnCreate() override;

private:
    void SwitchObjects(bool ended) const;
};
