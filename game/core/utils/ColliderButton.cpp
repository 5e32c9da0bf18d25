/*
 * Turns pointer calls on an object into scene events. A press arms one flag for the release and
 * one for the click, and Release uses up the flag it is given, so a press leads to at most one
 * event of each kind.
 */
#include "game/core/utils/ColliderButton.h"

#include "engine/ui/UiInput.h"
#include "game/core/flow/GameManager.h"

using namespace engine;

void ColliderButton::OnCreate() {
    ShowDownObjects(false);
    if (!disableObjectOnGameplay) return;
    if (GameManager* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &ColliderButton::HandleGameplayStart);
}

void ColliderButton::HandleGameplayStart() {
    Host()->SetActive(false);
    ShowDownObjects(false);
}

void ColliderButton::ShowDownObjects(bool on) {
    for (SceneObject* object : onDownObjects)
        if (object) object->SetActive(on);
}

void ColliderButton::OnPointerDown(const PointerEvent& event) {
    // A refused press clears both flags, so its release and click raise nothing either.
    canMouseUp = canMouseUpAsButton = !useEventSystem || !UiInput::IsPointerOver(event.id);
    if (!canMouseUp) return;
    ShowDownObjects(true);
    clickTime = Clock::Time();
    OnButtonDown.Raise();
}

void ColliderButton::OnPointerUp(const PointerEvent&) {
    Release(canMouseUp, OnButtonUp);
}
void ColliderButton::OnPointerClick(const PointerEvent&) {
    Release(canMouseUpAsButton, OnButtonUpAsButton);
}

void ColliderButton::Release(bool& isAllowed, const SceneEvent<>& event) {
    if (!std::exchange(isAllowed, false)) return;
    ShowDownObjects(false);
    // With a limit of 0.5, letting go after 0.6 s hides the objects but raises no event.
    const bool isTooLong = maxTimeToClick > 0.00001f && Clock::Time() - clickTime > maxTimeToClick;
    if (!isTooLong) event.Raise();
}

DESCRIBE(ColliderButton, Component) {
    FIELDS(useEventSystem, disableObjectOnGameplay, maxTimeToClick, onDownObjects, OnButtonDown, OnButtonUp,
           OnButtonUpAsButton);
}
