/*
 * Volumes that a car sets off once, to shove listed bodies, blow up a scene or change bodies and
 * objects. The triggered flag is set before anything else happens, so further colliders of the car
 * do nothing. The explosion throws its bodies at once, while two independent routines bring on the
 * effects and sounds over time.
 */
#include "engine/math/Random.h"
#include "game/level/PlayerTests.h"
#include "game/level/volumes/TriggerActivateParticleAndAddForce.h"
#include "game/level/volumes/TriggerAddForce.h"
#include "game/level/volumes/TriggerRigidbody.h"

using namespace engine;

static void SwitchAll(const Refs<SceneObject>& objects, bool on) {
    for (SceneObject* object : objects)
        if (object) object->SetActive(on);
}

// A push

void TriggerAddForce::OnTriggerEnter(Collider& other) {
    if (!triggered && IsOnCarLayer(other)) AddForce();
}

// A direct call skips the test of the flag, so it pushes again, and it also uses up the volume for
// later entries.
void TriggerAddForce::AddForce() {
    triggered = true;
    for (Body* body : rigidsToAddForce) {
        if (!body) continue;
        // A kinematic body takes no force, so this comes before the push.
        body->kinematic = false;
        body->AddForce(forceToAdd, ForceMode::VelocityChange);
    }
}

// An explosion

void TriggerActivateParticleAndAddForce::OnTriggerEnter(Collider& other) {
    if (triggered || !IsOnCarLayer(other)) return;
    triggered = true;
    ThrowBodies();
    StartRoutine(ShowParticles());
    StartRoutine(PlaySounds());
    SwitchAll(disableObjects, false);
}

void TriggerActivateParticleAndAddForce::ThrowBodies() const {
    Random& random = Random::Shared();
    for (Body* body : rigidsToAddForce) {
        if (!body) continue;
        const float strength = random.Range(10.0f, 50.0f);
        body->Host()->SetActive(true);
        body->kinematic = false;
        // Separate draws keep their order, which C++ does not promise for the arguments of one
        // call. With 0.8, 0.5 and 0.5 and a strength of 30 the velocity change is (3, 7.5, 15):
        // little sideways, more up and most along z.
        const float x = random.Value(), y = random.Value(), z = random.Value();
        body->AddForce(Vector3((x - 0.5f) / 3, y * 0.5f, z) * strength, ForceMode::VelocityChange);
        body->AddTorque(random.InSphere() * strength);
    }
}

Routine TriggerActivateParticleAndAddForce::ShowParticles() {
    for (size_t i = 0; i < particlesToEnabled.size(); ++i) {
        if (ParticleSystem* particles = particlesToEnabled[i]) particles->Host()->SetActive(true);
        // The wait follows an empty entry too, so gaps in the list lengthen the pauses.
        co_await Seconds(Random::Shared().Range(particleInterval.x, particleInterval.y));
    }
}

Routine TriggerActivateParticleAndAddForce::PlaySounds() {
    // Asked once: sound switched on later does not bring this sequence back.
    if (!SfxManager::AudioEnabled()) co_return;
    for (size_t i = 0; i < audioToPlay.size(); ++i) {
        if (AudioSource* sound = audioToPlay[i]) sound->Play();
        co_await Seconds(Random::Shared().Range(audioInterval.x, audioInterval.y));
    }
}

// Changes of bodies

void TriggerRigidbody::OnTriggerEnter(Collider& other) {
    if (triggered || !IsOnCarLayer(other)) return;
    triggered = true;
    for (Body* body : enableRigidbodies)
        if (body) body->kinematic = false;
    // An object that already has a body keeps it and only gets the interpolation.
    for (SceneObject* object : addRigidbodies)
        if (object) object->GetOrAdd<Body>()->interpolation = Interpolation::Interpolate;
    SwitchAll(enableObjects, true);
    // Comes after the enabling, so an object in both lists ends up switched off.
    SwitchAll(disableObjects, false);
    if (Body* body = other.AttachedBody()) Change(*body);
}

void TriggerRigidbody::Change(Body& body) const {
    if (changeMass) body.mass = newMass;
    if (changeVelocity) body.SetVelocity(newVelocity);
    if (changeDrag) body.drag = newDrag;
    if (changeAngularDrag) body.angularDrag = newAngularDrag;
}

DESCRIBE(TriggerAddForce, Component) {
    FIELDS(rigidsToAddForce, forceToAdd);
    OPERATIONS(AddForce);
}
DESCRIBE(TriggerActivateParticleAndAddForce, Component) {
    FIELDS(rigidsToAddForce, particlesToEnabled, particleInterval, audioToPlay, audioInterval, disableObjects);
}
DESCRIBE(TriggerRigidbody, Component) {
    FIELDS(enableRigidbodies, addRigidbodies, enableObjects, disableObjects, changeMass, newMass, changeVelocity,
           newVelocity, changeDrag, newDrag, changeAngularDrag, newAngularDrag);
}
