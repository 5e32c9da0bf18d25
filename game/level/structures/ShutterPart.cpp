/*
 * Takes one part of a shutter from a touch to its destruction. Contacts and triggers pass through
 * Touch and CollisionDetected, which lets in the car layer and marked objects, to
 * ActivateShutterPart, which drops or hides the part, may store that and may pull down linked
 * parts. ShutterPartsConfig chooses between falling and vanishing, and calls IsSupported to find
 * parts that nothing holds.
 */
#include "game/level/structures/ShutterPart.h"

#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/levels/GameElementHelper.h"
#include "game/core/utils/Touched.h"
#include "game/level/Puff.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/level/structures/ShutterPartsConfig.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

void ShutterPart::OnCreate() {
    coll = Get<Collider>();
    rigid = Get<Body>();
    if (IsStoredAsDestroyed()) Host()->SetActive(false);
}

void ShutterPart::OnStart() {
    if (coll) coll->isTrigger = true;
}

bool ShutterPart::IsStoredAsDestroyed() const {
    return permanentDisable && SettingsStore::GetInt(GameElementHelper::StoredKeyByPath(*Host())) != 0;
}

/// While a cheap model stands in for the parts, they haven't hidden themselves yet.
bool ShutterPart::IsActivated() const {
    // The object's own flag is asked, so a part below a hidden parent doesn't count as destroyed
    // for that alone. The collider is filled in by OnCreate; while it is empty, the stored value
    // has to answer.
    return !Host()->IsActiveSelf() || IsLoose() || (!coll && IsStoredAsDestroyed());
}

// Strikes

void ShutterPart::OnContactEnter(const Contact& contact) {
    Touch(Touched(contact));
}

void ShutterPart::OnTriggerEnter(Collider& other) {
    Touch(*other.Host());
}

/// One that falls already can only vanish.
void ShutterPart::Touch(const SceneObject& other) {
    auto* config = ShutterPartsConfig::Instance();
    // The order matters: a standing part passes without the question to the config, which would
    // slow the vehicle.
    if (!IsLoose() || (config && config->HardDisable())) CollisionDetected(other);
}

void ShutterPart::CollisionDetected(const SceneObject& other) {
    if (other.layer != VehicleLayers::CarLayerValue() && !other.Get<AffectOnKinematicRigids>()) return;
    if (coll) coll->isTrigger = false;
    if (auto* config = ShutterPartsConfig::Instance()) config->ReportFirstCollisionWithPlayerIfNeed();
    if (showTriggerEnterParticles)
        ShowPuff(Position(), triggerEnterParticles, setParticleColor ? &particleColor : nullptr);
    ActivateShutterPart(false, true);
}

// Destruction

void ShutterPart::ActivateShutterPart(bool forceRigid, bool allowActivationConnectedParts) {
    auto* config = ShutterPartsConfig::Instance();
    const auto mustFall = [&] { return forceRigid || !config || !config->HardDisable(); };  // asking slows the vehicle
    // A loose part goes on only if it is to vanish. For a standing one mustFall isn't called here,
    // so the vehicle is slowed once, by the choice below: from 20 metres per second on level
    // ground to 18.
    if (!Host()->IsActive() || (IsLoose() && mustFall())) return;
    isSupported = false;
    if (mustFall()) {
        if (rigid) rigid->kinematic = false;
        if (coll) coll->isTrigger = false;
    } else {
        Host()->SetActive(false);
    }
    // Stored for a part that falls as well as for one that vanishes, so OnCreate hides both in a
    // later run.
    if (permanentDisable) SettingsStore::SetInt(GameElementHelper::StoredKeyByPath(*Host()), 1);
    // Linked parts are forced to fall, which spares the vehicle further slowing, and they pull no
    // others, so a blow spreads one link far. A factor of 0.3 brings down about three in ten.
    if (allowActivationConnectedParts)
        for (const ConnectedShutterParts& link : connectedShutterParts)
            if (link.shutterPart && Random::Shared().Value() < link.probabilityFactor)
                link.shutterPart->ActivateShutterPart(true, false);
    if (config) config->UpdateCopletionBar();
}

// Support

bool ShutterPart::IsSupported() {
    // The new number makes the marks of all parts out of date at once. A kept yes is not cleared
    // by it, so isSupported must be reset on the parts before a fresh round of tests.
    supportTest = supportTest + 1;
    return LeadsToGround();
}

/// Rings end at the part where they began. That says nothing about the others in the ring: each test goes its own way.
bool ShutterPart::LeadsToGround() {
    if (!Host()->IsActive() || IsLoose()) return false;
    if (isSupported || lastSupportTest == supportTest) return isSupported;
    lastSupportTest = supportTest;
    const auto holds = [this](const ConnectedShutterParts& link) {
        ShutterPart* part = link.shutterPart;
        // Links are followed level or downwards only, so a ring can form only among parts of equal
        // height.
        return part && part->Position().y <= Position().y && part->LeadsToGround();
    };
    return isSupported = isGrounded || std::ranges::any_of(connectedShutterParts, holds);
}

DESCRIBE(ShutterPart::ConnectedShutterParts) {
    FIELDS(shutterPart, probabilityFactor);
}
DESCRIBE(ShutterPart, Component) {
    FIELDS(showTriggerEnterParticles, triggerEnterParticles, setParticleColor, particleColor, permanentDisable,
           isGrounded, connectedShutterParts);
}
