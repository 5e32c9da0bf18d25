/*
 * Lights one sector of the dial while the needle passes through its range. Every frame it checks
 * for an entry, then animates scale or alpha; in the first frame of gameplay it fixes whether it
 * caught the needle. It reads the angle from the PowerIndicator above.
 */
#include "game/core/ui/PowerIndicatorChunks.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiGraphic.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/PowerIndicator.h"

using namespace engine;

void PowerIndicatorChunks::OnStart() {
    image = Get<UiGraphic>();
    powerIndicator = Above<PowerIndicator>();
    currentColor = image->color;
    // `alphaFactor` is 0 until the first flash, so the sector starts transparent.
    if (changeAlpha) image->color = currentColor = currentColor.WithAlpha(alphaFactor);
    s0 = Host()->LocalScale();
    s1 = s0 * (scaleUp ? 1.5f : 4);
}

bool PowerIndicatorChunks::PowerInRange() const {
    return powerIndicator && powerIndicator->currentAngle > angleRangeMin &&
           powerIndicator->currentAngle < angleRangeMax;
}

void PowerIndicatorChunks::OnUpdate() {
    FlashOnEntry();
    Animate();
    // The exchange is reached only during gameplay and clears the flag, so the result is taken
    // once.
    if (GameManager::inGameplay && std::exchange(waitForGameplayEnds, false)) TakeResult();
}

void PowerIndicatorChunks::FlashOnEntry() {
    // Armed while the needle is outside. Only the frame that goes from armed to inside flashes, so
    // a needle that stays in the range does not flash again.
    const bool wasArmed = std::exchange(allowStartAnim, !PowerInRange());
    if (!wasArmed || allowStartAnim) return;
    alphaFactor = 1;
    const auto* boards = BoardManager::Instance();
    auto* sounds = SfxManager::Instance();
    if (sounds && boards && boards->CurrentBoardIs(BoardManager::Board::playMenu))
        sounds->PlaySound(SfxManager::ClipType::eggTimer, sfxVolume, sfxPitch, 0, 0, false);
}

void PowerIndicatorChunks::Animate() {
    const float seconds = Clock::FrameTime();
    if (scaleAnim) {
        Host()->SetLocalScale(Lerp(Host()->LocalScale(), s1, seconds * 2.5f));
        if (changeAlpha) image->color = Lerp(image->color, currentColor, seconds * 1.75f);
    } else if (scaleUp) {
        Host()->SetLocalScale(Lerp(Host()->LocalScale(), PowerInRange() ? s1 : s0, seconds * 5));
    } else if (alphaFactor > 0) {
        image->color.a = alphaFactor;
        // Falls by 2 per second, so a flash lasts about half a second.
        alphaFactor -= 2 * seconds;
    }
}

void PowerIndicatorChunks::TakeResult() {
    scaleAnim = PowerInRange();
    // Ends a flash under way and gives Animate a transparent color to fade a caught sector to.
    alphaFactor = currentColor.a = 0;
    if (!scaleAnim && !scaleUp) image->color.a = 0;
}

DESCRIBE(PowerIndicatorChunks, Component) {
    FIELDS(angleRangeMin, angleRangeMax, sfxVolume, sfxPitch, changeAlpha, scaleUp);
}
