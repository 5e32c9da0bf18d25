/*
 * Recolours the burning particles of the selected vehicle and swaps or mutes its burnout sound.
 * SelectedCar does the work whenever rwd becomes another vehicle, noting the old clips and colours
 * before it overwrites them. OnDestroy writes these back and lifts the mute, so the flags that
 * OnCreate tested must not change in between.
 */
#include "game/vehicles/props/BurningParticlesColorChanger.h"

#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static constexpr auto Burnout = SfxManager::ClipType::burnout;

void BurningParticlesColorChanger::OnCreate() {
    auto* sounds = SfxManager::Instance();
    if (sounds && (useNewBurningSound || disableBurningSound)) sounds->IgnoreClipType(Burnout, true);
}

/// Sounds and vehicle outlive the level.
void BurningParticlesColorChanger::OnDestroy() {
    auto* sounds = SfxManager::Instance();
    if (sounds && (useNewBurningSound || disableBurningSound)) sounds->UnignoreClipType(Burnout);
    if (changedPlayer) changedPlayer->clips = ownClips;
    for (const auto& [particles, color] : ownColors)
        if (particles) particles->startColor = color;
}

void BurningParticlesColorChanger::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    // Kept because the base call may replace rwd; the same vehicle selected again must not have
    // its new colours recorded as its own.
    const Ref<RearWheelDrive> changed = rwd;
    VehicleFollower::SelectedCar(settings);
    if (!rwd || rwd == changed) return;
    if (useNewBurningSound) ChangeSound();
    ownColors.clear();
    for (ParticlesEnabler* particles : rwd->burningPartciles) {
        if (!particles) continue;
        // Inactive systems count too, as the tyres may not be burning yet. Their colours have to
        // be read before SetColor below.
        for (ParticleSystem* system : particles->AllBelow<ParticleSystem>(Inactive::Include))
            ownColors.emplace_back(system, system->startColor);
        particles->SetColor(newStartColor);
    }
}

void BurningParticlesColorChanger::ChangeSound() {
    for (const AnimatedObject* burning : rwd->burningAnims) {
        auto* player = burning ? burning->Get<SfxPlayHandler>() : nullptr;
        if (!player || std::ranges::count(player->clips, Burnout) == 0) continue;
        // Stopped while the old clips are still set, then started again with the new one. Only the
        // first player that holds the burnout clip is changed.
        player->StopSfx(0, 0, 0);
        changedPlayer = player;
        ownClips = std::exchange(player->clips, {newBurningClip});
        player->InvokePlaySfx();
        return;
    }
}

DESCRIBE(BurningParticlesColorChanger, Component) {
    FIELDS(disableBurningSound, useNewBurningSound, newBurningClip, newStartColor);
}
