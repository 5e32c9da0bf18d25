#pragma once
#include "game/core/ui/AnimatedObject.h"

/// A word that springs up beside an animation, alone: it takes the place of the one before. A reproach gives way to
/// praise.
class SpringWord : public engine::Component {
public:
    bool isReproach = false;

    void OnUpdate() override;

private:
    bool IsShown() const;
    void Hide();

    static inline engine::Static<engine::Ref<SpringWord>> last;
    bool wasShown = false;
};
