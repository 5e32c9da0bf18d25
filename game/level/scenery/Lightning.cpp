/*
 * Runs a storm as an endless routine. Storm pauses, shows the bolt, and starts Flash and Thunder
 * beside itself before it hides the bolt again. Flash watches the bolt's active state to know when
 * to end, while Thunder runs on its own time and may sound after the bolt has gone.
 */
#include "game/level/scenery/Lightning.h"

#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"

using namespace engine;

void Lightning::OnStart() {
    if (light) defaultBrightness = light->intensity;
    StartRoutine(Storm());
}

Routine Lightning::Storm() {
    while (true) {
        const float pause = Random::Shared().Range(offMin, offMax);
        co_await Seconds(pause);
        if (LightningBolt) LightningBolt->SetActive(true);
        StartRoutine(Flash());
        StartRoutine(Thunder());
        const float duration = Random::Shared().Range(onMin, onMax);
        co_await Seconds(duration);
        if (LightningBolt) LightningBolt->SetActive(false);
    }
}

Routine Lightning::Flash() {
    // Each round takes a second, so a bolt shown for 1.5 seconds flashes twice. The light is
    // dimmed again even if the bolt vanishes during the bright part.
    while (light && LightningBolt && LightningBolt->IsActive()) {
        light->intensity = maxBrightness;
        co_await Seconds(0.3);
        if (light) light->intensity = defaultBrightness;
        co_await Seconds(0.7);
    }
}

Routine Lightning::Thunder() {
    const Ref<AudioSource> sounds[] = {thunderA, thunderB, thunderC, thunderD};
    const Ref<AudioSource> sound = sounds[Random::Shared().Range(0, 4)];
    const float volume = Random::Shared().Range(0.2f, 1.0f);
    // Loud means near: volume 0.2 waits 5.2 seconds, 0.5 waits 2.5, and anything above about 0.78
    // sounds at once.
    const float delay = 7 - 9 * volume;
    if (delay > 0) co_await Seconds(delay);
    if (!sound || !SfxManager::AudioEnabled()) co_return;
    sound->volume = volume;
    sound->Play();
}

DESCRIBE(Lightning, Component) {
    FIELDS(offMin, offMax, onMin, onMax, thunderA, thunderB, thunderC, thunderD, LightningBolt, light, maxBrightness);
}
