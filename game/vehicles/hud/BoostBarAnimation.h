#pragma once
#include <vector>

#include "engine/core/Ref.h"

class AnimatedObject;
namespace engine {
class SceneObject;
}

/// An effect that starts once when little boost is left.
struct BoostBarAnimation {
    float startOnBoostPercent = 0;  ///< starts at this share or below
    std::vector<engine::Ref<AnimatedObject>> anims;
    std::vector<engine::Ref<engine::SceneObject>> enableWithAnim, disableWithAnim;
    bool wasStarted = false;

    void Init();
    void CheckStartAnim(float boostPercent);

private:
    void ShowObjects(bool started) const;
};
