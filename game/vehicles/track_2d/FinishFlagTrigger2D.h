#pragma once
#include "engine/core/Static.h"
#include "engine/scene/SceneEvent.h"

/// A piece of the finish flag that the 2D car can hit: for the stars of that height, or for a fixed number.
class FinishFlagTrigger2D : public engine::Component {
public:
    static inline engine::Static<engine::Event<>> OnFlagHittedEvent;
    static inline engine::Static<engine::Event<int>> OnFlagForceStarsEvent;  ///< the stars reached

    bool increaseStarsCount = false;  ///< one star more, once
    int forceReachStars = 0;          ///< 0: by the height of the hit
    engine::SceneEvent<> OnFlagHitEvent;

    void FlagHitted();

    void OnCreate() override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    void TakeHit(const engine::Collider2D& other);

    bool wasHitted = false;
};
