/*
 * Draws level, experience and strength on the panel from values worked out elsewhere in the class.
 * UpdateAvatarUI writes the texts, switches the strength chunks and hands three bars to SetBar,
 * which either sets the fill or starts a routine that moves it. Each bar has its own routine
 * handle, so a new value replaces the animation under way on that bar.
 */
#include "game/delivery/garbage/AvatarController.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/OptionalParts.h"

using namespace engine;

void AvatarController::UpdateAvatarUI(bool forceInstant) {
    ShowTexts();
    ShowStrengthChunks();
    const bool atOnce = forceInstant || !animateFillBars || !Host()->IsActive();
    const float levelProgress = GetProgressToNextLevel01();
    SetBar(toNextLevelProgressImage, levelAnimation, levelProgress, resetNextLevelBarOnLevelUp, atOnce);
    SetBar(toNextStrengthProgressImage, strengthAnimation, GetProgressToNextStrength01(),
           resetNextStrengthBarOnStrengthUp, atOnce);
    // The same progress scaled to the part this bar may cover: 0.5 with a maxLevelProgressFill of
    // 0.8 fills 0.4.
    SetBar(levelTotalProgressImage, totalAnimation, levelProgress * maxLevelProgressFill, resetNextLevelBarOnLevelUp,
           atOnce);
}

void AvatarController::ShowTexts() const {
    const std::string level = std::to_string(currentAvatarLevel);
    Write(avatarLevelTxt, level);
    Write(strengthTxt, std::to_string(GetCurrentGuyCapacity()));
    // Rounding the one down and the other up keeps the text from looking full too early: 132.1 of
    // 132.25 reads 132 / 133.
    Write(levelXpTxt,
          std::to_string(FloorToInt(currentLevelXp)) + " / " + std::to_string(CeilToInt(GetXpRequiredForNextLevel())));
    Write(nextStrengthProgressTxt,
          IsStrengthHighest() ? "MAX" : "LVL " + level + " / " + std::to_string(GetNextStrengthRequiredLevel()));
}

void AvatarController::ShowStrengthChunks() {
    if (strengthChunksImages.empty() && strengthBarChunksParent)
        for (SceneObject* chunk : strengthBarChunksParent->Children()) strengthChunksImages.push_back(chunk);
    const int strength = GetCurrentGuyCapacity();
    for (int i = 0; i < int(strengthChunksImages.size()); ++i)
        if (strengthChunksImages[i]) strengthChunksImages[i]->SetActive(i < strength);
}

void AvatarController::SetBar(UiImage* image, RoutineHandle& animation, float target, bool restartsWhenLower,
                              bool atOnce) {
    static constexpr float Noticeable = 0.01f;
    if (!image) return;
    // An animation still running would go on writing its own fill over the new one.
    StopRoutine(animation);
    target = Clamp01(target);
    if (atOnce || fillAnimationDuration <= 0) {
        image->fill = target;
        return;
    }
    // From 0.9 to 0.35 the bar fills up, holds and climbs from 0 to 0.35; a drop of under 0.01
    // just glides.
    const bool restarts = restartsWhenLower && target < image->fill - Noticeable;
    animation = StartRoutine(restarts ? FillUpAndRestart(image, target) : FillBar(image, target));
}

Routine AvatarController::FillBar(Ref<UiImage> image, float target) {
    const float start = image->fill;
    for (float time = 0; image && time < fillAnimationDuration;) {
        time += Clock::FrameTime();
        const float share = Clamp01(time / fillAnimationDuration);
        const float eased = fillAnimationCurve.keys.empty() ? share : fillAnimationCurve.Evaluate(share);
        image->fill = Lerp(start, target, eased);
        co_await NextFrame();
    }
    // The curve need not end at exactly 1, so the target is set outright.
    if (image) image->fill = target;
}

Routine AvatarController::FillUpAndRestart(Ref<UiImage> image, float target) {
    co_await FillBar(image, 1);
    if (fullBarHoldDuration > 0) co_await Seconds(fullBarHoldDuration);
    if (!image) co_return;
    image->fill = 0;
    co_await FillBar(image, target);
}
