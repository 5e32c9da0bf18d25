/*
 * Starts with the light dark and its own updates off; an entering vehicle switches both on, and
 * each frame then raises the intensity until the target stops the updates.
 */
#include "game/vehicles/props/ForwardLightScript.h"

#include "engine/render/Light.h"
#include "game/core/picture/QualityManager.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void ForwardLightScript::OnStart() {
    light = Get<Light>();
    if (light) {
        light->intensity = 0;
        light->SetEnabled(false);
    }
    SetEnabled(false);
}

void ForwardLightScript::OnTriggerEnter(Collider& other) {
    if (!light || light->IsEnabled() || !VehicleOf(other) || !QualityManager::HqEnabled()) return;
    light->SetEnabled(true);
    SetEnabled(true);
}

void ForwardLightScript::OnUpdate() {
    if (!light) return;
    // From 0 to 0.8 at 0.1 per second takes about 8 seconds.
    light->intensity = MoveToward(light->intensity, targetLightIntensity, speed * Clock::FrameTime());
    if (light->intensity >= targetLightIntensity) SetEnabled(false);
}

DESCRIBE(ForwardLightScript, Component) {
    FIELDS(speed, targetLightIntensity);
}
