#pragma once
#include "engine/core/Static.h"
#include "engine/physics/Collider.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/scene/SceneEvent.h"

/// Water, lava and everything out of bounds: whoever gets there has ended the run.
class TriggerReset : public engine::Component {
public:
    static inline engine::Static<bool> isReseted{false};  ///< one has fired in this level

    engine::SceneEvent<> OnTriggerEnterEvent;
    bool hardReset = false;  ///< the level restarts at once
    bool playWaterSound = false;
    bool particleWater = false, particleLava = false;
    bool useOnCollision = false;  ///< also as a solid thing

    double lastWaterSoundPlayedTime = 0;  ///< of shots from the sling, game time
    double watetParticleInterval = 0;     ///< game time of the next splash
    engine::Ref<engine::Collider> coll;
    engine::Ref<engine::Collider2D> coll2D;

    void DoReset();

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    void Splash(const engine::Collider& other);
    void FreezeCameraAfterWin() const;
};
