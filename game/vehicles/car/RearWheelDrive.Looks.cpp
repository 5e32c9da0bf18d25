/*
 * Drives the visible effects of the vehicle: exhaust and boost streams, brake lights, and the
 * burning, flying and riding effects. Exhaust and boost write to the same particle systems, so the
 * last call decides their colour and rate. The burning effect remembers its first speeds, while
 * the other switches work on whatever is set at that moment. Empty entries in the lists are passed
 * over.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

namespace {

void SetStream(const RearWheelDrive::Refs<ParticleSystem>& systems, const Color& color, int rate) {
    for (ParticleSystem* system : systems) {
        if (!system) continue;
        system->startColor = color;
        system->rate = float(rate);
    }
}

void Play(const RearWheelDrive::Refs<ParticleSystem>& systems, bool on) {
    for (ParticleSystem* system : systems)
        if (system) on ? system->Play() : system->Stop();
}

}  // namespace

float RearWheelDrive::SetExhoustParticles(float fill) {
    if (hasReseted) fill = 0;
    // Opacity rises to the middle and falls again: a fill of 0.25 gives 0.5, 0.5 gives 1, 0.75
    // gives 0.5 and 1 gives 0.
    exhoustParticlesColor.a = fill < 0.5f ? 2 * fill : 2 - 2 * fill;
    // A fill of 0.5 makes 12.5, cut to 12 particles; below 0.16 the rate stays at 4.
    SetStream(exhoustParticles, exhoustParticlesColor, TruncateToInt(Clamp(fill * 25, 4.0f, 25.0f)));
    return fill;
}

float RearWheelDrive::SetBoostParticles(float fill) {
    // Twice the exhaust rate: 0.5 gives 25, and the floor of 10 holds below 0.2.
    SetStream(exhoustParticles, boostParticlesColor, TruncateToInt(Clamp(fill * 50, 10.0f, 50.0f)));
    return fill;
}

void RearWheelDrive::SetBrakeMatColor(const Color& color) {
    for (Material* light : {myStopMat.Get(), myStopMat2.Get()})
        if (light) light->SetColor("_Color", color);
    // Follows the braking flag and not the colour passed in, so the flag has to be set before this
    // call.
    if (brakeLightsObject) brakeLightsObject->SetActive(braking);
}

void RearWheelDrive::SetBurningAnimation(bool state) {
    // Speeds are read once, before the loop below overwrites them. A missing animation adds 0 so
    // that both lists keep the same indexes.
    if (burningSpeeds.empty())
        for (AnimatedObject* anim : burningAnims) burningSpeeds.push_back(anim ? anim->Speed() : 0);
    for (size_t i = 0; i < burningAnims.size(); ++i) {
        AnimatedObject* anim = burningAnims[i];
        if (!anim) continue;
        // Scaled from the remembered speed, so repeated calls do not add up: 2 becomes 3.5 each
        // time it is switched off.
        anim->SetSpeed(burningSpeeds[i] * (state ? 1 : 1.75f));
        if (state) {
            anim->EnableLoop();
            anim->Enable();
        } else {
            anim->DisableLoop();
            anim->EnableRewers();
        }
    }
    for (ParticlesEnabler* particles : burningPartciles) {
        if (!particles) continue;
        if (state)
            particles->EnableParticles();
        else
            particles->DisableParticles(true, 1);
    }
}

void RearWheelDrive::SetFlyingAnimation(bool state) {
    if (!state && flyParticles) flyParticles->SetActive(false);
    if (AnimatedObject* anim = flyingAnimation) {
        if (state) {
            anim->Enable();
        } else {
            anim->DisableLoop();
            anim->SetSpeed(anim->Speed() * 2);
            anim->EnableRewers();
        }
        if (auto* camera = CameraMove::Instance()) camera->SetAdditionalCameraAnims(state, !state);
    }
    Play(flyingParticles, state);
}

void RearWheelDrive::SetRidingParticles(bool state) {
    if (rideObject) rideObject->SetActive(state);
    Play(ridingParticles, state);
}
