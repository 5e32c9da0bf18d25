/*
 * Turns presses and releases of the pointer into visible reactions: object pairs that swap, an
 * animation that plays forwards and back, and scene events. OnStart works out which of these are
 * fully set up, and the other methods trust those flags instead of checking again. While air
 * objects are in use, each frame also compares the car with the last known air state and reacts
 * only when it changes.
 */
#include "game/vehicles/hud/EnableOnInput.h"

#include "engine/input/Input.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/OptionalParts.h"
#include "game/services/bridge/DebugController.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

namespace {

// Enable's flag asks for backward play, hence the negation.
void Play(AnimatedObject* animation, bool forward) {
    if (animation) animation->Enable(!forward);
}

}  // namespace

void EnableOnInput::OnStart() {
    // All four start hidden, so neither half of a pair shows before the first press or release.
    for (SceneObject* object :
         {inputDownObject.Get(), inputUpObject.Get(), inputDownInAirObject.Get(), inputUpInAirObject.Get()})
        SetActive(object, false);
    useObjects = inputDownObject && inputUpObject;
    // Decided once, so a car must already exist here. Both air objects are needed, and the air
    // animation or content as well.
    useAirObjects =
        CarController::Instance() && (inAirAnim || inAirContent) && inputDownInAirObject && inputUpInAirObject;
    useEvents = MouseButtonDownEvent.HasWired() || MouseButtonUpEvent.HasWired();
    if (inputAnim) inputAnim->SetStartPosition();
    if (useAirObjects && inAirAnim) inAirAnim->SetStartPosition();
    // With nothing to drive, the component switches itself off.
    if (!useObjects && !inputAnim && !useAirObjects && !useEvents) SetEnabled(false);
    if (disableOnMarketing && DebugController::GetDebugValue(DebugValueType::MARKETING_BUILD)) SetEnabled(false);
}

void EnableOnInput::OnUpdate() {
    if (useAirObjects) FollowCar();
    const PrimaryPointer pointer = Input::Pointer();
    if (pointer.down)
        Press(true);
    else if (pointer.up)
        Press(false);
}

void EnableOnInput::FollowCar() {
    const auto* car = CarController::Instance();
    // The two values are opposites while the stored state is right. A car on the ground gives true
    // against false and nothing happens; once it takes off, false meets false and the state flips.
    if (!car || car->IsOnGround() != inAirState) return;
    inAirState = !inAirState;
    SetActive(inAirContent, inAirState);
    Play(inAirAnim, inAirState);
}

// A release is the mirror of a press: the same pairs swap back and the animation runs the other
// way.
void EnableOnInput::Press(bool down) {
    if (useObjects) {
        SetActive(inputDownObject, down);
        SetActive(inputUpObject, !down);
    }
    Play(inputAnim, down);
    if (useAirObjects) {
        SetActive(inputDownInAirObject, down);
        SetActive(inputUpInAirObject, !down);
    }
    if (useEvents) (down ? MouseButtonDownEvent : MouseButtonUpEvent).Raise();
}

DESCRIBE(EnableOnInput, engine::Component) {
    FIELDS(MouseButtonDownEvent, MouseButtonUpEvent, disableOnMarketing, inputAnim, inputDownObject, inputUpObject,
           inAirAnim, inAirContent, inputDownInAirObject, inputUpInAirObject);
}
