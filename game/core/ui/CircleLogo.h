#pragma once
#include "engine/scene/Component.h"

/// Turns by quarters until the level is won; hidden while the app is in store review.
class CircleLogo : public engine::Component {
public:
    void OnStart() override;

private:
    void HideInReview();
    engine::Routine Turn();
};
