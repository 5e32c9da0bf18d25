#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/flow/SceneSingleton.h"

/// The flag where the vehicle came to rest.
class FlagMarker : public Utils::SceneSingleton<FlagMarker> {
public:
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::ParticleSystem> particles;
    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<engine::Body> rigidbody;

    /// Plants it; it rides along with `parent`.
    void Show(const engine::Vector3& pos, engine::SceneObject* parent);
};
