#pragma once
#include "engine/core/Static.h"
#include "game/characters/sound/FootClip.h"

/// A volume in which the player's feet sound of other ground.
class FootSoundCustomTrigger : public engine::Component {
public:
    CustomFootClip footClips;
    bool restoreLastSoundOnExit = false;  ///< back to the ground before this one

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    static inline engine::Static<int> triggerCount{0};  ///< volumes that the player is in

    CustomFootClip restoreFootClips;
    engine::Ref<engine::Collider> triggeredCollider;  ///< the player's shape inside
};
