/*
 * Tells the sound manager at creation to ignore the burnout clip if it is to be replaced or
 * silenced. Once a car is selected, its burning particles are recoloured and, if wanted, one sound
 * player gets the new clip.
 */
#include "game/vehicles/triggers/BurningParticlesColorChanger.h"

#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/effects/ParticlesEnabler.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

static constexpr auto Burnout = SfxManager::ClipType::burnout;

void BurningParticlesColorChanger::OnCreate() {
    auto* sounds = SfxManager::Instance();
    if (sounds && (useNewBurningSound || disableBurningSound)) sounds->IgnoreClipType(Burnout, true);
}

void BurningParticlesColorChanger::SelectedCar(const NewCarCounterManager::CarSettings& settings) {
    // The base goes first, before the inherited rwd is read.
    VehicleFollower::SelectedCar(settings);
    if (!rwd) return;
    if (useNewBurningSound) ChangeSound();
    for (ParticlesEnabler* particles : rwd->burningPartciles)
        if (particles) particles->SetColor(newStartColor);
}

void BurningParticlesColorChanger::ChangeSound() const {
    for (const AnimatedObject* burning : rwd->burningAnims) {
        auto* player = burning ? burning->Get<SfxPlayHandler>() : nullptr;
        // Players without the burnout clip are left as they are.
        if (!player || std::ranges::count(player->clips, Burnout) == 0) continue;
        // Stopped before its clips are swapped and then started again, so that it plays from the
        // new list; the search ends with this player.
        player->StopSfx(0, 0, 0);
        player->clips = {newBurningClip};
        player->InvokePlaySfx();
        return;
    }
}

DESCRIBE(BurningParticlesColorChanger, Component) {
    FIELDS(disableBurningSound, useNewBurningSound, newBurningClip, newStartColor);
}
