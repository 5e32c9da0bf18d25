#pragma once
#include "game/characters/ragdoll/RagdollAudio.h"

/// Lets a character cry out when a further shape is hit.
class RagdollAudioHelper : public engine::Component {
public:
    engine::Ref<RagdollAudio> ragdollAudio;

    void DoHitSound(engine::SceneObject* other);

    void OnContactEnter(const engine::Contact& contact) override;
};
