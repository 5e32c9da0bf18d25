#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Static.h"
#include "engine/physics/Collider.h"

/// The head of the bonus level's caterpillar: who reaches it has ended the run.
class BonusCaterpillarController : public engine::Component {
public:
    static inline engine::Static<int> multiplier{0};  ///< of the reward, by the segment reached last

    float speedAnimation = 1;

    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::ClipState> animState;
    engine::Ref<engine::Collider> coll;

    void SetMultiplier(int reached) { multiplier = reached; }

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override { multiplier = 0; }
    void OnTriggerEnter(engine::Collider& other) override;
};

/// A segment of its body.
class BonusCaterpillarTrigger : public engine::Component {
public:
    int multiplier = 1;

    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
};
