/*
 * Polls the roster's vehicle script on each update and switches an optional image and object on or
 * off with its flying boost, raising an event as it does so. With an image, its enabled flag is
 * the state read back; without one, the remembered flag stands in.
 */
#include "game/economy/vehicle_store/BoostIndicator.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/UiImage.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void BoostIndicator::OnUpdate() {
    const auto* roster = NewCarCounterManager::Instance();
    const RearWheelDrive* car = roster ? roster->CarScript() : nullptr;
    if (!car) return;
    const bool isLit = indicatorImage ? indicatorImage->IsEnabled() : wasSwitchedOn;
    // Holding the pointer after a jump keeps restarting the 0.15 minimum lit time; a boost that
    // ends after 0.1 stays shown until that time has passed.
    if ((car->addFlyingBoost && !isLit) || (car->afterJump && Input::Pointer().down))
        SetIndicatorEnabled(true);
    else if (!car->addFlyingBoost && isLit && Clock::Time() - enableTime > 0.15)
        SetIndicatorEnabled(false);
}

void BoostIndicator::SetIndicatorEnabled(bool state) {
    wasSwitchedOn = state;
    if (indicatorImage) indicatorImage->SetEnabled(state);
    SetAllActive({indicatorObject}, state);
    if (state) {
        enableTime = Clock::Time();
        OnBoostEnabled.Raise();
    } else {
        OnBoostDisabled.Raise();
    }
}

DESCRIBE(BoostIndicator, Component) {
    FIELDS(OnBoostEnabled, OnBoostDisabled, indicatorImage, indicatorObject);
}
