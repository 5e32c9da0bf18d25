/*
 * Plays the draw on the vehicle buttons as two named routines. The first waits, shuffles unless
 * shortAnim is set, and hands over to the second, which puts the final pictures on the buttons in
 * order and clears isPickingAnim. As the ending is a routine of its own, ButtonPlay can drop the
 * first one and go straight to it. The final pictures come by index from CarTypeController, so a
 * new level has to be created before its draw starts.
 */
#include "game/racing/match/ChunkPicker.h"
#include "engine/core/Clock.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeController.h"
#include "sdk/foundation/core/ExtensionMethods.h"

// The draw: pictures of all owned vehicles run over the buttons until the level's own ones stand there.

using namespace engine;

static constexpr float buttonsAnimTime = 1;            // seconds at most
static constexpr float buttonsAnimDeltaTime = 0.075f;  // seconds for all buttons

void ChunkPicker::ShowPickerAnimation() {
    StopPickerAnimation();
    StartRoutine(PickerAnimationCor(), "PickerAnimationCor");
}

// Leaves isPickingAnim as it is: both callers start a routine right afterwards that clears it in
// the end.
void ChunkPicker::StopPickerAnimation() {
    StopRoutine("PickerAnimationCor");
    StopRoutine("PickerAnimationEndCor");
}

Routine ChunkPicker::PickerAnimationCor() {
    isPickingAnim = true;
    co_await Seconds(0.33);
    ticks = {};
    if (!shortAnim) co_await Shuffle();
    StartRoutine(PickerAnimationEndCor(), "PickerAnimationEndCor");
}

Routine ChunkPicker::Shuffle() {
    for (const auto& button : buttons) button->image->Get<AnimatedObject>()->SetStartPosition();
    // Each button takes 0.075 s off the second: with 3 buttons new rounds begin for 0.775 s. A
    // round lasts at least 0.15 s, so there are six at most.
    const double end = Clock::Time() + buttonsAnimTime - buttonsAnimDeltaTime * float(buttons.size());
    while (Clock::Time() < end) {
        for (size_t i = 0; i < buttons.size(); ++i) {
            ShowOnButton(i, DrawSprite(i));
            if (i > 0) co_await Seconds(PauseAfter(i));
        }
        co_await Seconds(buttonsAnimDeltaTime);
    }
}

Routine ChunkPicker::PickerAnimationEndCor() {
    for (size_t i = 0; i < buttons.size(); ++i) {
        ShowOnButton(i, FinalSprite(i));
        if (i > 0) co_await Seconds(PauseAfter(i));
    }
    isPickingAnim = false;
}

double ChunkPicker::PauseAfter(size_t button) const {
    // The pauses grow along the row: with 3 buttons 0.025 s after the second and 0.05 s after the
    // third. The callers skip the first button, whose pause would be 0.
    return buttonsAnimDeltaTime / float(buttons.size()) * float(button);
}

void ChunkPicker::ShowOnButton(size_t button, Sprite* sprite) {
    auto* turn = buttons[button]->image->Get<AnimatedObject>();
    turn->SetStartPosition();
    buttons[button]->SetButtonSprite(sprite);
    turn->Enable();
    ticks.Play();
}

Sprite* ChunkPicker::FinalSprite(size_t button) {
    const auto& sprites = CarTypeController::Instance()->AvailableCarSprites;
    return button < sprites.size() ? sprites[button].Get() : nullptr;
}

/// Of an owned vehicle: neither what the button shows nor what it will show in the end. Without another one the picture
/// stays.
Sprite* ChunkPicker::DrawSprite(size_t button) const {
    Sprite* const last = FinalSprite(button);
    Refs<Sprite> pool;
    // With A, B and C owned, a button that shows A and ends on B can only draw C.
    for (const CarTypeParams& params : CarTypeController::Instance()->carParams)
        if (params.isUnlocked && params.sprite != last && params.sprite != buttons[button]->ButtonSprite())
            pool.push_back(params.sprite);
    return Quorvane::PickRandom(pool).value_or(buttons[button]->ButtonSprite());
}
