/*
 * Swaps a vehicle's wheel for copies that the crew can carry. The vehicle's own component makes
 * two hidden copies in Init, and this has to happen before a spot's component borrows them. From
 * then on the spot's side shows and hides wheel and copies through currentPlayerWheel, as the
 * clips call the two switch methods.
 */
#include "game/racing/pit_stop/PitStopWheel.h"

#include "game/core/utils/Extensions.h"
#include "game/racing/track_race/BaseAnimController.h"

using namespace engine;

static SceneObject* HiddenCopy(SceneObject& wheel) {
    SceneObject* copy = Copy(&wheel, wheel.Parent());
    copy->SetActive(false);
    return copy;
}

static void HandTo(SceneObject* holder, SceneObject* wheel, bool isShown) {
    if (!wheel) return;
    // Without a holder the copy stays where it is, but is still shown or hidden.
    if (holder) {
        wheel->SetParent(holder, Keep::Local);
        Extensions::ResetLocalValues(*wheel);
    }
    wheel->SetActive(isShown);
}

// The flag picks the side: a vehicle's wheel ignores the racer, a spot's needs one to find the
// wheel of the same type.
void PitStopWheel::Init(BaseAnimController* racer, bool itsFromVehicle) {
    if (!itsFromVehicle) return Borrow(racer->GetPitStopWheel(wheelType));
    if (!wheelOutParent) return;
    temporaryWheelOut = HiddenCopy(*wheelOutParent);
    temporaryWheelIn = HiddenCopy(*wheelOutParent);
}

void PitStopWheel::Borrow(PitStopWheel* wheel) {
    // The previous vehicle's copies are hidden before its wheel is forgotten; nothing here could
    // reach them later.
    if (currentPlayerWheel && currentPlayerWheel != wheel) currentPlayerWheel->RevertPlayerWheel(true);
    currentPlayerWheel = wheel;
    if (!wheel) return;
    HandTo(wheelOutParent, wheel->temporaryWheelOut, false);
    HandTo(wheelInParent, wheel->temporaryWheelIn, true);
}

void PitStopWheel::RevertPlayerWheel(bool revertAll) {
    if (temporaryWheelIn) temporaryWheelIn->SetActive(false);
    if (revertAll && temporaryWheelOut) temporaryWheelOut->SetActive(false);
}

void PitStopWheel::SwitchWheelOutObjects() {
    if (!currentPlayerWheel) return;
    if (currentPlayerWheel->wheelOutParent) currentPlayerWheel->wheelOutParent->SetActive(false);
    if (currentPlayerWheel->temporaryWheelOut) currentPlayerWheel->temporaryWheelOut->SetActive(true);
}

// May be called twice without harm, as the release does after the clip has. The old copy stays
// visible until the next Borrow.
void PitStopWheel::SwitchWheelInObjects() {
    if (!currentPlayerWheel) return;
    if (currentPlayerWheel->temporaryWheelIn) currentPlayerWheel->temporaryWheelIn->SetActive(false);
    if (currentPlayerWheel->wheelOutParent) currentPlayerWheel->wheelOutParent->SetActive(true);
}

ENUM(PitStopWheelEnum, Wheel_FR, Wheel_FL, Wheel_RR, Wheel_RL);
DESCRIBE(PitStopWheel, Component) {
    FIELDS(wheelType, wheelOutParent, wheelInParent);
    OPERATIONS(SwitchWheelOutObjects, SwitchWheelInObjects);
}
