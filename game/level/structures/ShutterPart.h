#pragma once
#include "engine/math/Color.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/core/particles/ParticleController.h"

/// One part of a shutter. The player's vehicle makes it vanish or fall; it falls too when nothing below holds it.
class ShutterPart : public engine::Component {
public:
    struct ConnectedShutterParts {
        engine::Ref<ShutterPart> shutterPart;
        float probabilityFactor = 0;  ///< 0..1, the chance that it is pulled down when this part is struck
    };

    bool showTriggerEnterParticles = false;
    ParticleController::Type triggerEnterParticles = ParticleController::Type::sparkles;
    bool setParticleColor = false;
    engine::Color particleColor{0, 0, 0, 0};
    bool permanentDisable = true;  ///< stays destroyed in later runs; its path of names must be its own
    bool isGrounded = false;       ///< needs nothing to hold it
    std::vector<ConnectedShutterParts> connectedShutterParts;  ///< those that it touches

    engine::Ref<engine::Collider> coll;
    engine::Ref<engine::Body> rigid;
    bool isSupported = false;  ///< when last tested

    /// Destroys it. It falls when forced to; else the state of the whole structure decides.
    void ActivateShutterPart(bool forceRigid, bool allowActivationConnectedParts);
    /// Gone or falling.
    bool IsActivated() const;
    /// Whether a chain of parts, none higher than the one before, leads to the ground.
    bool IsSupported();
    void CollisionDetected(const engine::SceneObject& other);

    void OnCreate() override;
    void OnStart() override;
    void OnContactEnter(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool IsLoose() const { return rigid && !rigid->kinematic; }
    /// In an earlier run, or in this one.
    bool IsStoredAsDestroyed() const;
    bool LeadsToGround();
    void Touch(const engine::SceneObject& other);

    static inline engine::Static<uint64_t> supportTest{0};  ///< number of the test under way
    uint64_t lastSupportTest = 0;
};
