/*
 * Covers a change of character or car by switching on a set of images and sprites at full alpha
 * and fading them out once the new one is there. The graphics are gathered once in OnCreate, so
 * one added below this object later isn't faded or hidden. A car about to change or a character
 * being deselected shows them. The end is signalled by the loaded character if a CharacterManager
 * exists, otherwise by the selected car. A board being shown hides them at once.
 */
#include "game/economy/menus/CharacterLoadBlink.h"

#include "engine/core/Clock.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/UiImage.h"

using namespace engine;
using Game::Character::CharacterManager;
using Roster = NewCarCounterManager;

static constexpr const char* FadeName = "Fade";

void CharacterLoadBlink::OnCreate() {
    for (UiImage* image : AllBelow<UiImage>(Inactive::Include)) images.push_back(image);
    for (SpriteRenderer* sprite : AllBelow<SpriteRenderer>(Inactive::Include)) spriteRenderers.push_back(sprite);
    // Comes after the gathering, since hiding works through the two lists.
    HideBlinkDone();
}

void CharacterLoadBlink::OnStart() {
    isCharacterManager = CharacterManager::IsInstanceNotNull();
    Roster::BeforeSelectedCarEvent.Subscribe(this, &CharacterLoadBlink::BeforeSelectedCar);
    Roster::SelectedCarEvent.Subscribe(this, &CharacterLoadBlink::SelectedCar);
    if (isCharacterManager) {
        CharacterManager::CharacterSelectedStateEvent.Subscribe(this, &CharacterLoadBlink::CharacterSelected);
        CharacterManager::CharacterLoadedEvent.Subscribe(this, &CharacterLoadBlink::CharacterLoaded);
    }
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &CharacterLoadBlink::OnBoardShow);
}

void CharacterLoadBlink::SelectedCar(const CarSettings&) {
    if (!isCharacterManager) StartHideBlink();
}

void CharacterLoadBlink::CharacterSelected(const CharaterParameters&, bool state) {
    if (!state) ShowBlink();
}

void CharacterLoadBlink::ShowBlink() {
    // A fade still running from an earlier change would go on lowering alpha and then hide the new
    // flash.
    StopRoutine(FadeName);
    SetAlpha(1);
    SetVisible(true);
}

void CharacterLoadBlink::StartHideBlink() {
    StopRoutine(FadeName);
    if (Host()->IsActive())
        StartRoutine(Fade(), FadeName);
    else
        HideBlinkDone();
}

Routine CharacterLoadBlink::Fade() {
    co_await Seconds(blinkDisplayTime);
    // With 0.33 s, alpha is about 0.67 after 0.11 s. The loop ends without setting alpha to 0, so
    // the last step is HideBlinkDone. A hide time of 0 skips the loop and with it the division.
    for (float time = 0; time < blinkHideTime; time += Clock::FrameTime()) {
        SetAlpha(1 - time / blinkHideTime);
        co_await NextFrame();
    }
    HideBlinkDone();
}

void CharacterLoadBlink::HideBlinkDone() {
    SetVisible(false);
}

void CharacterLoadBlink::SetAlpha(float alpha) const {
    for (const auto& image : images)
        if (image) image->color.a = alpha;
    for (const auto& sprite : spriteRenderers)
        if (sprite) sprite->color.a = alpha;
}

void CharacterLoadBlink::SetVisible(bool on) const {
    for (const auto& image : images)
        if (image) image->SetEnabled(on);
    for (const auto& sprite : spriteRenderers)
        if (sprite) sprite->SetEnabled(on);
}

DESCRIBE(CharacterLoadBlink, Component) {
    FIELDS(blinkDisplayTime, blinkHideTime);
}
