#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;

/// Praise at the end of a run, and a row of titles that appear one after another.
class CongraculationTitle : public engine::Component {
public:
    engine::Ref<AnimatedObject> endGameAnim;
    std::vector<engine::Ref<AnimatedObject>> anims;
    int currentIndex = 0;  ///< the next of `anims`

    /// Starts all up to that one that have not been started yet.
    void InvokeAnim(int index);

    void OnStart() override;

private:
    void HandleGameplayStop();
};
