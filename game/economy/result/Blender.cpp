/*
 * Runs the mixer's particles, gears, doors and highlight while the needle moves. Mix and StopMixer
 * flip one flag and act only when it changes, so the indicator can call Mix on every frame of its
 * run. While the flag is set, updates read the slot, position and speed from the indicator and
 * write nothing back.
 */
#include "game/economy/result/Blender.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/result/MultiplierIndicator.h"

using namespace engine;

void Blender::OnCreate() {
    // GetPosition needs at least one entry, as at() throws on an empty list, so the highlight is
    // ruled out here without one.
    isBacklightAvailable = indicatorScript && multiplierBacklight && !backlightPositions2.empty();
    for (ParticleSystem* system : particles)
        if (system) system->emitting = false;
}

void Blender::Mix() {
    if (std::exchange(isMixing, true)) return;
    for (ParticleSystem* system : particles) {
        if (!system) continue;
        system->emitting = true;
        system->Play();
    }
    for (const Anims* anims : {&shreederAnims, &animatedDoors})
        for (AnimatedObject* each : *anims)
            if (each) each->Enable();
}

void Blender::StopMixer() {
    if (!std::exchange(isMixing, false)) return;
    if (anim) {
        anim->DisableLoop();
        anim->EnableRewers();
    }
    for (ParticleSystem* system : particles)
        if (system) system->emitting = false;
    for (AnimatedObject* each : shreederAnims)
        if (each) each->Disable();
    for (AnimatedObject* door : animatedDoors)
        if (door) door->EnableRewers();
    if (auto* sounds = SfxManager::Instance()) sounds->StopTossingCoinsAudio();
}

Vector3 Blender::GetPosition(int index) const {
    // An index outside the list takes the nearest end: with five positions, -1 gives the first and
    // 7 the last.
    return backlightPositions2.at(Clamp(index, 0, int(backlightPositions2.size()) - 1));
}

void Blender::OnUpdate() {
    if (!isMixing || !indicatorScript) return;
    // The step is at most 50 units per frame, whatever the frame time: a distance of 120 takes
    // three frames.
    if (isBacklightAvailable && multiplierBacklight)
        multiplierBacklight->SetLocalPosition(MoveToward(multiplierBacklight->LocalPosition(),
                                                         GetPosition(indicatorScript->powerMultiplierIndex), 50.0f));
    // The gears stand still from 0.94 on, shortly before the indicator ends the run at 1.
    if (rotateGearTran && indicatorScript->positionFactor < 0.94f)
        rotateGearTran->SetLocalRotation(Quaternion::Euler(rotateSpeed * indicatorScript->TotalAnimationSpeed()) *
                                         rotateGearTran->LocalRotation());
}

DESCRIBE(Blender, Component) {
    FIELDS(particles, anim, indicatorScript, multiplierBacklight, backlightPositions2, rotateGearTran, rotateSpeed,
           shreederAnims, animatedDoors);
}
